/*
 * Plays sounds and music through an AudioManager built from a template, with generated wave files
 * of known length, and reads the volumes back from its sources. The fixture writes the files, adds
 * their folder to the assets and then starts the manager, in that order, so that the clips can be
 * found. Most checks compare one line of text that lists the voices now playing. Fades and endings
 * move only with the world's time, which the tests run themselves.
 */
#include <gtest/gtest.h>

#include "engine/data/Assets.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/scene/World.h"
#include "services/audio/AudioManager.h"
#include "services/audio/AudioSubManager.h"
#include "support/Wave.h"

using namespace services;

namespace {

// "short" ends within a test's waits, while the five seconds of "long" and "other" outlast them
// unless they are stopped.
struct Audio : testing::Test {
  Audio() {
    for (auto [name, seconds] : {std::pair{"short", 0.2}, {"long", 5.0}, {"other", 5.0}})
      WriteFile(folder / "sounds" / "test" / (std::string(name) + ".wav"), Wave(seconds));
    AddAssetFolder(folder);
    Start();
  }
  ~Audio() override { RemoveAssetFolder(folder); }

  // Also serves as a restart of the app: the old manager is destroyed and a new one built from the
  // same template, so that only what was saved carries over.
  void Start() {
    if (manager) manager->Host()->Destroy();
    manager = Template::FromJson(*Json::Parse(R"({"name": "Audio", "components": [{
      "is": "AudioManager", "audioSourcePrefab": {"components": [{"is": "AudioSourceController"}]},
      "mainAudioContainers": [{"audioClips": [
        {"nameId": "song", "type": "Music", "clip": "test/long", "mixerGroup": "m", "fadeOut": {"duration": 1}},
        {"nameId": "song2", "type": "Music", "clip": "test/other"},
        {"nameId": "ping", "layer": "A", "type": "Sound", "clip": "test/short"},
        {"nameId": "hum", "layer": "A", "type": "Sound", "clip": "test/long", "volumeRange": [0.5, 0.5]},
        {"nameId": "drone", "layer": "B", "type": "Sound", "clip": "test/long", "loop": true}]}]}]})"))
                  .Build<AudioManager>(nullptr);
    manager->EndTrack.Subscribe(manager.Get(), [this](std::string name) { ended += name + ";"; });
    world.Step(0.01f);
  }
  // How loud each playing voice is, music first.
  std::string Heard() {
    // A muted voice is written as 0 and a stopped one not at all, so "0 1 " means silent music
    // that still runs beside a sound. The music's text is put in front wherever its source stands
    // among the children.
    std::string heard;
    for (auto* source : manager->GetAllBelow<AudioSourceController>()) {
      if (!source->IsPlaying()) continue;
      float volume = source->Source().mute ? 0 : source->Source().volume;
      std::string text = Json(std::round(volume * 100) / 100).Write() + " ";
      heard = source == manager->GetMusicSourceController() ? text + heard : heard + text;
    }
    return heard;
  }

  std::filesystem::path folder = UserFolder() / "audio-test";
  // Stands before the manager's reference, so it is destroyed after it.
  World world;
  Ref<AudioManager> manager;
  std::string ended;
};

}  // namespace

TEST(AudioTrack, ChoosesItsClips) {
  // Switches on one mode by its field name and strings together the names of the clips chosen.
  auto play = [](const char* mode, int times) {
    AudioTrack track =
        ReadRecord<AudioTrack>(*Json::Parse(std::string(R"({"clips": ["1", "2", "3"], ")") + mode + "\": true}"));
    std::string names;
    while (times--) names += track.Clip().Name();
    return names;
  };
  EXPECT_EQ(play("sequentially", 5), "12312");
  EXPECT_EQ(play("reversed", 5), "32132");
  std::string shuffled = play("shuffled", 200);
  // No clip may follow itself, not even where one round of three ends and the next begins.
  EXPECT_EQ(std::adjacent_find(shuffled.begin(), shuffled.end()), shuffled.end());
  std::string random = play("random", 200);
  // With three clips, 200 free choices without a repeat have a chance of about (2/3) to the power
  // of 199, so this doesn't fail by luck.
  EXPECT_NE(std::adjacent_find(random.begin(), random.end()), random.end());
}

TEST_F(Audio, SoundsHaveALayerEachAndGoBackWhenTheyEnd) {
  int objects = manager->Host()->ChildCount();
  manager->PlaySound("hum");
  manager->PlaySound("ping");
  EXPECT_EQ(Heard(), "1 ") << "the second sound on a layer takes the place of the first";
  std::string first = manager->PlaySoundOnNewLayer("ping"), second = manager->PlaySoundOnNewLayer("drone");
  // The name is the track's layer and a number that runs on across layers, hence A_1 and then B_2.
  // It is what StopSound takes later.
  EXPECT_EQ(first, "A_1");
  EXPECT_EQ(second, "B_2");
  // Music gets no new layer, and the empty name says so.
  EXPECT_EQ(manager->PlaySoundOnNewLayer("song"), "");
  manager->PlaySound("nowhere");
  world.Run(0.3f);
  // Both pings ran out by themselves. "hum" lost its layer to the first one and isn't reported as
  // ended.
  EXPECT_EQ(ended, "ping;ping;");
  manager->StopSound(second);
  world.Run(0.1f);
  EXPECT_EQ(ended, "ping;ping;drone;");
  EXPECT_EQ(Heard(), "");

  // With false a sound that already plays is left running, so after a second its position is still
  // past 0.9.
  manager->PlaySound("hum", AudioContainerType::Main, false);
  world.Run(1);
  manager->PlaySound("hum", AudioContainerType::Main, false);
  EXPECT_GT(manager->GetBelow<AudioSourceController>()->Source().Time(), 0.9) << "it was started anew";
  // Stopped sources have to be used again: a hundred rounds may not leave more children than there
  // were at the start.
  for (int i = 0; i < 100; ++i) {
    manager->StopAll();
    manager->PlaySoundOnNewLayer("drone");
    world.Run(0.05f);
  }
  EXPECT_LE(manager->Host()->ChildCount(), objects) << "sources pile up";
}

TEST_F(Audio, DucksFadesAndGivesTheLastRequestTheLastWord) {
  // The second request doesn't replace the first: the song starts at 0.25, not 0.1. Sounds aren't
  // ducked, so "hum" keeps its own 0.5.
  manager->DuckAudio(0.25f, 2);
  manager->DuckAudio(0.1f, 0.1f);
  manager->PlaySound("song");
  manager->PlaySound("hum");
  EXPECT_EQ(Heard(), "0.25 0.5 ");
  manager->RestoreAudio();
  // The layer's scale multiplies the track's own volume: 0.5 * 0.5 = 0.25.
  manager->ScaleLayerVolume("A", 0.5f);
  EXPECT_EQ(Heard(), "1 0.25 ");

  manager->ChangeVolume("song", 0, 2, Ease::Linear);
  world.Run(0.5f);
  // Comes while the two-second fade to 0 is under way. By the time of the check both would be
  // over, so 0.4 shows that the older fade no longer writes the volume.
  manager->ChangeVolume("song", 0.4f, 0.5f, Ease::Linear);
  world.Run(3);
  EXPECT_EQ(Heard(), "0.4 0.25 ");

  // "song" has a fade-out of one second, so half a second later it is still on its way down when
  // it is asked for again.
  manager->GetMusicSourceController()->StopSound();
  world.Run(0.5f);
  manager->PlaySound("song");
  world.Run(2);
  EXPECT_EQ(Heard(), "1 ") << "music asked for while it fades out goes on";
  // Half of a linear second towards 0.8 gives 0.4, and the former song is no longer heard.
  manager->PlaySound("song2", 0.8f, 1, Ease::Linear);
  world.Run(0.5f);
  EXPECT_EQ(Heard(), "0.4 ");
}

TEST_F(Audio, MuteSwitchesLastAndComeBackAsTheyWere) {
  // The digits are the saved switches for audio, music and sound effects, in this order.
  auto flags = [&] {
    auto& kept = Preferences::Shared();
    return std::to_string(kept.GetInt("IsMuteAudio")) + std::to_string(kept.GetInt("IsMuteMusic")) +
           std::to_string(kept.GetInt("IsMuteSoundEffects"));
  };
  manager->PlaySound("song");
  manager->PlaySound("drone");
  manager->MuteUnmuteMusic(true);
  EXPECT_EQ(flags() + " " + Heard(), "010 0 1 ");
  // Muting the sounds sets the first flag; the third stays 0 until everything is muted at once
  // further down.
  manager->MuteUnmuteSounds(true);
  EXPECT_EQ(flags() + " " + Heard(), "110 0 0 ");
  manager->MuteUnmuteSounds(false);
  EXPECT_EQ(flags() + " " + Heard(), "010 0 1 ");
  // Silence comes on top of the switches and isn't saved. Music switched on meanwhile changes its
  // flag but is heard only after the silence ends.
  manager->SetSilent(true);
  manager->MuteUnmuteMusic(false);
  EXPECT_EQ(flags() + " " + Heard(), "000 0 0 ") << "a film is heard";
  manager->SetSilent(false);
  EXPECT_EQ(Heard(), "1 1 ");
  manager->MuteUnmuteAllMusic(true);
  EXPECT_EQ(flags(), "111");
  Start();
  EXPECT_TRUE(manager->IsMute());
  manager->PlaySound("song", 0.5f, 1, Ease::Linear);
  EXPECT_EQ(Heard(), "0 ");
  // After everything was muted, this one call clears all three flags. No time has passed since the
  // fade began, so the song has to take the fade's target of 0.5 at once.
  manager->MuteUnmuteSounds(false);
  EXPECT_EQ(flags() + " " + Heard(), "000 0.5 ") << "a fade that was not heard must not leave silence";
}

TEST_F(Audio, AGameBringsItsSoundsAndTakesThemAway) {
  auto* game =
      Template::FromJson(*Json::Parse(R"({"components": [{"is": "AudioSubManager", "audioContainerType": "JackPot",
    "audioContainer": {"audioClips": [{"nameId": "BRE_Own", "layer": "x", "type": "Sound", "clip": "test/short"}]}}]})"))
          .Build(nullptr);
  // The game's set has to be known as soon as it is built, since its sounds may be asked for
  // before the first step.
  manager->PlaySound("BRE_Own", AudioContainerType::JackPot);
  EXPECT_EQ(Heard(), "1 ") << "before its first frame";
  world.Step(0.01f);
  EXPECT_FALSE(manager->FindTrack("BRE_Qwerty", AudioContainerType::JackPot));
  manager->PlaySound("hum");
  manager->PlaySound(manager->StarterTrack("wheel_runs", "Wheel", AudioContainerType::JackPot));
  manager->PlaySound("BRE_Own", AudioContainerType::JackPot);
  EXPECT_EQ(Heard(), "1 0.5 1 ");
  // Stops what was played for this game, the starter loop included; "hum" was played for the main
  // container and goes on.
  manager->StopAll(AudioContainerType::JackPot);
  world.Run(0.4f);
  EXPECT_EQ(Heard(), "0.5 ") << "a game is left: neither its own sounds nor a loop go on, others do";
  // Two copies of the game now hold the same set. Destroying the first must not take the sounds
  // from the second; they go with the last one.
  auto* again = game->Copy(nullptr);  // it opens once more while it closes
  game->Destroy();
  EXPECT_NEAR(manager->GetAudioTrackLength("BRE_Own", AudioContainerType::JackPot), 0.2, 0.01);
  again->Destroy();
  EXPECT_FALSE(manager->HasAudioTrack(AudioContainerType::JackPot));
}

TEST_F(Audio, AGamesOwnSetComesBeforeTheStarterSounds) {
  for (auto [name, seconds] : {std::pair{"line", 0.3}, {"scatter_1", 0.4}, {"scatter_2", 0.5}})
    WriteFile(folder / "sounds" / "Lotto" / (std::string(name) + ".ogg"), Wave(seconds));
  // Each file has a length of its own, so the length tells which one was chosen.
  auto length = [&](const char* clip, const char* moment, AudioContainerType of) {
    return manager->StarterTrack(clip, moment, of)->Clip().Length();
  };
  EXPECT_NEAR(length("line", "Winline", AudioContainerType::Lotto), 0.3, 0.01);
  // A number picks its file, and one past the last gets the last: Scatter_5 plays scatter_2.
  // Without a number the files take turns, so the order of these rows matters.
  for (auto [moment, seconds] : {std::pair{"Scatter_2", 0.5},
                                 {"Scatter_5", 0.5},
                                 {"Scatter_1", 0.4},
                                 {"Scatter", 0.4},
                                 {"Scatter", 0.5},
                                 {"Scatter", 0.4}})
    EXPECT_NEAR(length("scatter", moment, AudioContainerType::Lotto), seconds, 0.01) << moment;
  // This game has no files of its own here, so the starter sound is used, which is longer than the
  // 0.3 seconds of the Lotto file.
  EXPECT_GT(length("line", "Winline", AudioContainerType::JackPot), 0.6) << "another game's";
}
