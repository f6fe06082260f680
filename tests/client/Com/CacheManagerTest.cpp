/*
 * Tests which sprite sheets the bulk unload removes: feature sheets added through CacheManager go,
 * unless excepted, while common ones stay.
 */
#include "client/Com/CacheManager.h"

#include <gtest/gtest.h>

#include "engine/Render/FrameCache.h"

namespace salient {
namespace {

TEST(CacheManagerTest, TheBulkUnloadTakesOnlyFeatureSheetsThatWereLoadedThroughIt) {
    using engine::FrameCache::hasSheet;
    constexpr auto kFeature = "res/package/createrole_1.plist";
    constexpr auto kCommon = "res/package/common_1.plist";
    CacheManager::reset();
    CacheManager::addSpriteFrames(kFeature);
    CacheManager::addSpriteFrames(kCommon);

    // The exception is the bare sheet name, without folder or extension.
    CacheManager::unloadAllFrameCacheExcept({"createrole_1"});
    EXPECT_TRUE(hasSheet(kFeature));
    CacheManager::unloadAllFrameCacheExcept();
    EXPECT_FALSE(hasSheet(kFeature));
    EXPECT_TRUE(hasSheet(kCommon));

    // Loaded straight into the frame cache this time, so CacheManager has no claim on it and must
    // leave it alone.
    engine::FrameCache::addSheet(kFeature);
    CacheManager::unloadAllFrameCacheExcept();
    EXPECT_TRUE(hasSheet(kFeature));
}

}  // namespace
}  // namespace salient
