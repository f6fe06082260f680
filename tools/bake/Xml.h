#pragma once

#include <pugixml.hpp>
#include <string>
#include <string_view>

namespace bake {

/// Reads XML into `document`. Throws with the place if it is none; `origin` names the file in the message.
void parseXml(pugi::xml_document& document, const std::string& text, std::string_view origin);

}  // namespace bake
