/*
 * Plays a short generated sound through the audio functions and checks what they report about
 * their state. The fixture writes the sound file, each test opens the audio with a driver of its
 * choice, and the destructor closes it again. Failures are collected as reports and counted rather
 * than printed.
 */
#include "engine/Audio/Audio.h"

#include <gtest/gtest.h>

#include <cstdlib>

#include "base/Error.h"
#include "tests/engine/Resources.h"

namespace engine {
namespace {

using namespace std::string_literals;

/// Half a second of 8-bit silence.
const std::string kWave =
    "RIFF\xc4\x0f\0\0WAVEfmt \x10\0\0\0\1\0\1\0\x40\x1f\0\0\x40\x1f\0\0\1\0\x08\0data\xa0\x0f\0\0"s +
    std::string(4000, '\x80');

class Audio : public testing::Test {
protected:
    Audio() { resources.write("beep.wav", kWave); }
    ~Audio() override { audio::close(); }

    static void openWith(const char* driver) {
        // SDL reads this variable when its audio starts, so it has to be set before open.
        setenv("SDL_AUDIODRIVER", driver, true);
        audio::open();
    }

    Resources resources;
    base::QuietReports quiet;
};

TEST_F(Audio, BehavesAlikeWithAndWithoutADevice) {
    // The second driver does not exist, so nothing can be heard, yet every call must answer as if
    // it could.
    for (const char* driver : {"dummy", "no such device"}) {
        SCOPED_TRACE(driver);
        openWith(driver);
        EXPECT_TRUE(audio::playMusic("res/beep.wav", true));
        audio::pauseMusic();
        EXPECT_FALSE(audio::isMusicPlaying());
        audio::resumeMusic();
        EXPECT_TRUE(audio::isMusicPlaying());
        audio::stopMusic(true);
        EXPECT_FALSE(audio::isMusicPlaying());

        const audio::EffectId effect = audio::playEffect("beep.wav", true);
        EXPECT_NE(effect, audio::EffectId::None);
        audio::unloadEffect("beep.wav");
        // The id outlives its unloaded sound, and stopping it must do no harm.
        audio::stopEffect(effect);

        EXPECT_EQ(audio::playEffect("absent.wav"), audio::EffectId::None);
        audio::playEffect("absent.wav");
        // The absent file is asked for twice in each round but reported once.
        EXPECT_EQ(base::takeReports().size(), 1);
    }
}

TEST_F(Audio, ADamagedFileIsReportedAndNotPlayed) {
    resources.write("damaged.mp3", "not a sound at all");
    openWith("dummy");
    EXPECT_FALSE(audio::playMusic("damaged.mp3"));
    EXPECT_FALSE(audio::isMusicPlaying());
    EXPECT_EQ(base::takeReports().size(), 1);
}

}  // namespace
}  // namespace engine
