/*
 * Compiles skeletons written as JSON in the tests and checks the result: inheritance and
 * parameters, animation tracks, skins and error messages. Text goes through SkeletonSources, which
 * expands families into single skeletons, and then through compileSkeleton. The skin test also
 * parses the outcome with the engine's own reader, to check the indices it stores.
 */
#include <gtest/gtest.h>

#include "base/Error.h"
#include "engine/Skeleton/SkeletonData.h"
#include "tools/bake/skeleton/Compiler.h"

namespace bake {
namespace {

using base::Json;

// Returns the compiled skeletons by name. The text passes for a file called rigs.json, which is
// why the expected errors begin with that name.
std::map<std::string, Json> bakeAll(std::string_view text) {
    SkeletonSources sources;
    sources.add("rigs.json", Json::parse(text, "rigs.json"));
    std::map<std::string, Json> baked;
    for (const SkeletonSource& source : sources.expand()) baked[source.name] = compileSkeleton(source);
    return baked;
}

// The family gives unit1 and unit2, while @base itself is not baked. In unit2, kind is gold
// instead of the inherited plain, so the image is gold_2.png. The null takes away the inherited
// part gone, and its image with it. x is still inherited, and "${x}" arrives as the number 1.
TEST(SkeletonSources, AFamilyInheritsAndTheExtendingParametersWin) {
    const auto baked = bakeAll(R"({
      "@base": {"params": {"kind": "plain", "x": 1},
                "parts": {"a": {"image": "${kind}_${n}.png", "at": ["${x}", 0]}, "gone": {"image": "gone.png"}}},
      "unit${n}": {"extends": "@base", "each": {"n": [1, 2]}, "params": {"kind": "gold"}, "parts": {"gone": null}}})");
    ASSERT_EQ(baked.size(), 2U);
    EXPECT_EQ(baked.at("unit2")["images"].dump(), R"(["gold_2.png"])");
    EXPECT_EQ(baked.at("unit2")["bones"].at(0)["pose"].at(0).number(), 1);
}

TEST(SkeletonCompiler, TracksAreAbsoluteAndLayeredAnimationsKeepTheirOwnTime) {
    const Json animations = bakeAll(R"({"rig": {
      "parts": {"spark": {"parent": "body", "copies": 2, "lag": 0.5}, "body": {"at": [10, 0]}},
      "animations": {"run": {"body.x": ".25 5"},
                     "fire": {"spark.opacity": "1 0", "events": ".5 damage"},
                     "both": {"like": "fire", "with": "run"}}}})")
                                .at("rig")["animations"];
    const Json& both = animations["both"];
    // Fading takes one second, and the second spark lags by 0.5, so the whole lasts 1.5.
    EXPECT_EQ(both["duration"].number(), 1.5);
    EXPECT_EQ(both["events"].size(), 1U);
    // One track for the body and one for each of the two sparks.
    ASSERT_EQ(both["tracks"].size(), 3U);
    // The layered run keeps its period of 0.25 instead of being stretched to 1.5.
    const Json& run = both["tracks"].at(0);
    EXPECT_EQ(run["period"].number(), 0.25);
    // Keys are written relative to the place of the part: the body rests at 10, so a key of 5
    // becomes 15.
    EXPECT_EQ(run["keys"].at(0).at(1).number(), 10);
    EXPECT_EQ(run["keys"].at(1).at(1).number(), 15);
}

// The skin names wheel once, but both copies must change. Its entries are pairs of indices, into
// the bones and into the images, and hull has none.
TEST(SkeletonCompiler, ASkinDressesEveryCopyOfAPart) {
    const auto data = engine::SkeletonData::parse(bakeAll(R"({"rig": {
      "parts": {"hull": {"image": "hull.png"}, "wheel": {"image": "wheel.png", "copies": 2}},
      "skins": {"winter": {"wheel": "ski.png"}}}})")
                                                      .at("rig"));
    ASSERT_EQ(data.skins.at("winter").size(), 2U);
    for (const auto& [bone, image] : data.skins.at("winter")) {
        EXPECT_EQ(data.bones.at(bone).name, "wheel");
        EXPECT_EQ(data.images.at(image), "ski.png");
    }
}

TEST(SkeletonCompiler, MistakesAreErrorsThatNameTheSkeleton) {
    // In order: a skeleton that extends itself, parents in a circle, an unknown parameter, an
    // unknown key, a track for a missing part, an unknown property, keys that go back in time, and
    // an event after the end.
    const std::string_view mistakes[] = {
        R"({"extends": "rig"})",
        R"({"parts": {"a": {"parent": "b"}, "b": {"parent": "a"}}})",
        R"({"parts": {"a": {"image": "${unknown}"}}})",
        R"({"parts": {"a": {"colour": "#ffffff"}}})",
        R"({"parts": {"a": {}}, "animations": {"x": {"b.x": "1 1"}}})",
        R"({"parts": {"a": {}}, "animations": {"x": {"a.move": "1 1"}}})",
        R"({"parts": {"a": {}}, "animations": {"x": {"a.x": "1 1, .5 2"}}})",
        R"({"animations": {"x": {"events": "2 late", "duration": 1}}})",
    };
    for (const std::string_view body : mistakes) {
        try {
            // Doubled braces stand for single ones in fmt, so the body becomes the value of "rig".
            bakeAll(fmt::format(R"({{"rig": {}}})", body));
            ADD_FAILURE() << body;
        } catch (const base::Error& error) {
            EXPECT_TRUE(std::string_view(error.what()).starts_with("rigs.json: skeleton rig: ")) << error.what();
        }
    }
}

}  // namespace
}  // namespace bake
