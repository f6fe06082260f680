#pragma once

#include <string>

namespace salient {

/// How the older commander screens colour a rank.
struct OfficerLook {
    const char* bar;    ///< The frame round a portrait,
    const char* frame;  ///< and the card beneath it.
    const char* plate;  ///< Behind the name of one who has the rank.

    /// Any rank that the older screens don't know looks like the first.
    static const OfficerLook& of(int jieDuan);
};

namespace OfficerPictures {

/// A camp's small flag; empty for any other camp.
std::string flag(int camp);
/// A commander's portrait from the waist up.
std::string portrait(int leaderTempID);
/// The badge of a rank.
std::string badge(int jieDuan);

}  // namespace OfficerPictures
}  // namespace salient
