#include <gtest/gtest.h>

#include "core/ControllersManager.h"
#include "engine/files/Preferences.h"
#include "engine/scene/World.h"
#include "services/video/VideoPlayerManager.h"

using namespace services;

namespace {

// A film of ten seconds that plays on the world's clock.
struct TestFilm : VideoPlayer {
  bool playing = false, muted = false;
  double time = 0;
  void Prepare(const std::string&) override { state = State::Ready; }
  void Play() override { playing = true; }
  void Pause() override { playing = false; }
  void Stop() override {
    playing = false;
    time = 0;
  }
  bool IsPlaying() const override { return playing; }
  double Length() const override { return 10; }
  double Time() const override { return time; }
  void Seek(double seconds) override { time = seconds; }
  void SetMuted(bool on) override { muted = on; }
  void OnFrame() override {
    if (playing) time += engine::Time().delta;
    if (playing && time >= 10) {
      playing = false;
      Ended.Raise();
    }
  }
};
const Component::Known<TestFilm> known;

struct Video : testing::Test {
  World world;
  Object* Build(const std::string& film) {
    Preferences::Shared().DeleteAll();
    return Template::FromJson(*Json::Parse(R"({"name": "Video", "components": [
        {"is": "AudioManager", "audioSourcePrefab": {"components": [{"is": "AudioSourceController"}]}},
        {"is": "VideoPlayerManager", "standardPlayer": ":VideoPlayerController"}, {"is": ")" +
                                           film + R"("},
        {"is": "VideoPlayerController", "videoPlayer": ":)" +
                                           film + R"(", "progressSlider": "A:Slider", "progressSliderB": "B:Slider",
         "muteButton": "Mute:Button", "playPauseButton": "Play:Button", "playPauseImage": "Play:Image", "playSprite": "play", "pauseSprite": "pause",
         "stillWhileDragged": true}],
      "children": [{"name": "A", "components": [{"is": "Slider"}]}, {"name": "B", "components": [{"is": "Slider"}]},
        {"name": "Mute", "components": [{"is": "Image"}, {"is": "Button"}]}, {"name": "Play", "components": [{"is": "Image"}, {"is": "Button"}]}]})"))
        .Build(nullptr);
  }
};

}  // namespace

TEST_F(Video, PlaysMutedLoopsSeeksAndSilencesTheApp) {
  Object* object = Build("TestFilm");
  auto* manager = object->Get<VideoPlayerManager>();
  auto* film = object->Get<TestFilm>();
  auto* audio = object->Get<AudioManager>();
  world.Step(0.1f);
  audio->MuteUnmuteMusic(true);  // the player's own wish
  manager->InitializeVideoPlayerManager();
  manager->PrepareVideo("");
  world.Run(1, 0.1f);
  EXPECT_TRUE(film->playing && film->muted);
  EXPECT_NEAR(object->Child("A")->Get<Slider>()->GetValue(), film->time, 0.11);

  EXPECT_TRUE(manager->CheckMusicState());
  object->Child("Mute")->Get<Button>()->Click();
  EXPECT_TRUE(!film->muted && audio->IsMute());
  manager->SwitchMusic(false);
  EXPECT_TRUE(!audio->IsMute() && audio->IsMuteMusic());

  auto* second = object->Child("B")->Get<Slider>();
  second->DragBegun.Raise();
  second->SetValue(9.5f);
  world.Step(0.1f);
  EXPECT_EQ(second->GetValue(), 9.5f);
  EXPECT_FALSE(film->playing);
  second->DragEnded.Raise();
  EXPECT_EQ(film->time, 9.5);
  EXPECT_EQ(object->Child("A")->Get<Slider>()->GetValue(), 9.5f);
  world.Run(1, 0.1f);
  EXPECT_TRUE(film->playing);
  EXPECT_LT(film->time, 1);
  object->Get<VideoPlayerController>()->ToggleLoop();
  film->time = 9.9;
  world.Run(1, 0.1f);
  EXPECT_FALSE(film->playing);
  EXPECT_EQ(object->Child("Play")->Get<Image>()->GetPicture()->Name(), "play");
}

TEST_F(Video, WhatCannotPlaySaysSo) {
  Object* object = Build("VideoPlayer");
  auto* manager = object->Get<VideoPlayerManager>();
  std::string said;
  manager->VideoPrepared.Subscribe(manager, [&] { said += "ready "; });
  manager->VideoLoadError.Subscribe(manager, [&] { said += "failed "; });
  world.Step(0.1f);
  manager->InitializeVideoPlayerManager();
  manager->PrepareVideo("https://example.org/film.mp4");
  EXPECT_EQ(said, "");
  world.Run(1);
  EXPECT_EQ(said, "failed ");
}
