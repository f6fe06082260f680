/*
 * Parses a text with pugixml and turns a failed result into an error with origin, line and reason.
 */
#include "tools/bake/Xml.h"

#include "base/Error.h"
#include "tools/bake/Text.h"

namespace bake {

void parseXml(pugi::xml_document& document, const std::string& text, std::string_view origin) {
    const pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
    base::require(result, "{}:{}: {}", origin, lineAt(text, result.offset), result.description());
}

}  // namespace bake
