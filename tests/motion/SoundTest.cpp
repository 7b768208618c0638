/*
 * Checks mixing, reading and timing of sounds without a sound device. Mixer tests play constant
 * tones, so the mixed value shows directly which sources are heard and how loud. SoundSource is
 * tested against a clock that the test holds and moves on by hand.
 */
#include "engine/base/Clock.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/SoundSource.h"

#include <gmock/gmock.h>

#include <array>

using namespace engine;

namespace {

// With 1000 sample frames a second, one frame lasts a millisecond.
constexpr int rate = 1000;

/// Returns a sound whose samples all have that value.
std::shared_ptr<const Sound> Tone(float value, int frames) {
    const auto sound = std::make_shared<Sound>();
    sound->rate = rate;
    // The value must stay below 1, as 1 * 32768 no longer fits into 16 bits.
    sound->samples.assign(frames, static_cast<std::int16_t>(value * 32768));
    return sound;
}

class MixerTest : public testing::Test {
protected:
    /// Mixes that many more sample frames, and returns the last sample as it is without the common gain.
    float After(int frames) {
        // Each frame has a left and a right sample. The number of frames must not be 0, since the
        // last sample is read below.
        std::vector<float> stereo(frames * 2);
        mixer.Mix(stereo);
        return stereo.back() / Mixer::kGain;
    }

    Mixer mixer{rate};
    // Only the addresses are used, as keys that tell the sources apart.
    char music, hits;
};

TEST_F(MixerTest, SourcesAreIndependentAndPlayOneSoundEach) {
    mixer.Play(&music, Tone(0.25f, 30), true, 1);
    mixer.Play(&hits, Tone(0.5f, 20), false, 0.5f);
    // 0.25 from the music plus 0.5 * 0.5 from the hits.
    EXPECT_FLOAT_EQ(After(10), 0.5f);
    // A second sound under the same key replaces the first instead of joining it: 0.25 + 0.125.
    mixer.Play(&hits, Tone(0.125f, 40), false, 1);
    EXPECT_FLOAT_EQ(After(10), 0.375f);
    mixer.Change(&music, true, 0);
    EXPECT_FLOAT_EQ(After(20), 0.125f);
    mixer.Change(&music, true, 1);
    // The hit has run out after its 40 frames, while the looped music goes on past its 30.
    EXPECT_FLOAT_EQ(After(100), 0.25f);
    mixer.Stop(&music);
    EXPECT_EQ(After(10), 0);
}

TEST_F(MixerTest, BlowsOverMusicAreNotClipped) {
    mixer.Play(&music, Tone(0.5f, 30), true, 1);
    mixer.Play(&hits, Tone(0.98f, 20), false, 1);
    // The sum lies above 1 and must come through whole. The common gain, taken out again by After,
    // leaves the room for it.
    EXPECT_NEAR(After(10), 1.48f, 1e-3f);
}

TEST_F(MixerTest, NothingClicks) {
    mixer.Play(&music, Tone(0.5f, 100), true, 1);
    After(10);
    mixer.Stop(&music);
    std::array<float, 12> stereo;
    mixer.Mix(stereo);
    // Compares neighbouring samples of the left channel. Stopping has to fade the tone out within
    // these six frames, in small steps, and reach 0.
    for (std::size_t i = 0; i + 2 < stereo.size(); i += 2) EXPECT_LE(stereo[i] - stereo[i + 2], 0.11f);
    EXPECT_EQ(stereo.back(), 0);
}

TEST(SoundTest, ReadsSamplesOfAnyFormat) {
    const unsigned char wav[] = {'R', 'I', 'F', 'F', 40,  0,   0,   0,   'W',  'A', 'V', 'E', 'f',  'm', 't', ' ',
                                 16,  0,   0,   0,   1,   0,   1,   0,   0x40, 31,  0,   0,   0x40, 31,  0,   0,
                                 1,   0,   8,   0,   'd', 'a', 't', 'a', 4,    0,   0,   0,   128,  192, 64,  128};
    // The size is given because the data contains zero bytes, at which a plain C string would end.
    const std::string_view bytes(reinterpret_cast<const char*>(wav), sizeof wav);
    const auto sound = ResourceKind<Sound>::Read("tick", bytes);
    ASSERT_EQ(sound->samples.size(), 4u);
    EXPECT_NEAR(sound->samples[1], 16384, 1);
    EXPECT_NEAR(sound->samples[2], -16384, 1);
    EXPECT_FLOAT_EQ(sound->Seconds(), 4 / 8000.0f);
    EXPECT_ANY_THROW(ResourceKind<Sound>::Read("noise", "no sound at all"));
}

TEST(SoundSourceTest, KnowsWithoutADeviceHowLongItPlays) {
    // The clock stands still until Pass, so the times below are exact.
    Clock::Hold(0);
    SoundSource source;
    source.Play();
    // Without a clip there is nothing to play, and Play leaves the source silent.
    EXPECT_FALSE(source.IsPlaying());
    source.clip = Tone(0, 2 * rate);
    source.Play();
    Clock::Pass(1.5);
    EXPECT_TRUE(source.IsPlaying());
    // Set while the sound is running and still heeded: 2.5 seconds have then passed of a clip of
    // 2, and only the loop keeps it playing.
    source.loop = true;
    Clock::Pass(1);
    EXPECT_TRUE(source.IsPlaying());
    source.Stop();
    EXPECT_FALSE(source.IsPlaying());
    // Lets the clock run again for the tests that follow.
    Clock::Release();
}

} // namespace
