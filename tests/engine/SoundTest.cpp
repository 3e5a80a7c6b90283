#include <gtest/gtest.h>

#include "engine/data/Assets.h"
#include "engine/files/Files.h"
#include "engine/scene/World.h"
#include "engine/sound/Mixer.h"

using namespace engine;

namespace {

// A mono tone of 16 bits at 8000 Hz.
std::string Wave(double seconds) {
  auto count = static_cast<uint32_t>(seconds * 8000) * 2;
  std::string file = "RIFF....WAVEfmt \x10";
  auto add = [&](uint32_t value, int bytes) {
    for (int i = 0; i < bytes; ++i) file += static_cast<char>(value >> (8 * i));
  };
  add(0, 3), add(1, 2), add(1, 2), add(8000, 4), add(16000, 4), add(2, 2), add(16, 2);
  file += "data";
  add(count, 4);
  for (uint32_t i = 0; i < count / 2; ++i) add(static_cast<uint16_t>(static_cast<int>(9000 * std::sin(i * 0.3))), 2);
  for (int i = 0; i < 4; ++i) file[4 + i] = static_cast<char>((file.size() - 8) >> (8 * i));
  return file;
}

}  // namespace

TEST(Sound, VoicesLastAsLongAsTheirClips) {
  World world;
  auto folder = UserFolder() / "sounds-test";
  AddAssetFolder(folder);
  WriteFile(folder / "sounds" / "one.wav", Wave(1));
  WriteFile(folder / "sounds" / "broken.ogg", "OggS and no more");

  Voice plain, fast, looped, missing, broken;
  for (Voice* voice : {&plain, &fast, &looped}) voice->clip = SoundClip("one");
  EXPECT_DOUBLE_EQ(plain.clip.Length(), 1);
  fast.pitch = 2;
  fast.pan = 0.5;
  looped.loop = true;
  missing.clip = SoundClip("nowhere");
  broken.clip = SoundClip("broken");
  for (Voice* voice : {&plain, &fast, &looped, &missing, &broken}) {
    voice->Play();
    EXPECT_TRUE(voice->IsPlaying());
  }
  world.Step(0.01f);
  EXPECT_TRUE(plain.IsPlaying());
  EXPECT_FALSE(missing.IsPlaying() || broken.IsPlaying());
  world.Run(0.6f);
  EXPECT_TRUE(plain.IsPlaying());
  EXPECT_FALSE(fast.IsPlaying());
  Mixer::Shared().SetPaused(true);
  world.Run(2);
  EXPECT_TRUE(plain.IsPlaying());
  Mixer::Shared().SetPaused(false);
  world.time.scale = 0;  // sounds keep real time
  world.Run(0.6f);
  EXPECT_FALSE(plain.IsPlaying());
  EXPECT_TRUE(looped.IsPlaying());
  {
    Voice gone;
    gone.clip = plain.clip;
    gone.Play();
  }
  looped.Stop();
  world.Run(0.1f);
  EXPECT_FALSE(looped.IsPlaying());
  RemoveAssetFolder(folder);
}
