#include <SDL.h>
#include <gtest/gtest.h>

#include <fstream>

#include "engine/base/Home.h"
#include "engine/files/Files.h"
#include "engine/scene/World.h"
#include "features/voice/Microphone.h"
#include "features/voice/SpeechRecognizer.h"

using namespace engine;
using namespace features::voice;

// A computer's voice speaks into the microphone, which here is a file.
TEST(SpeechRecognizer, HearsWhatIsSaidIntoTheMicrophone) {
  auto recording = UserFolder() / "microphone.raw";
  std::filesystem::create_directories(UserFolder());
  std::ifstream spoken(ProjectHome() / "tests/assets/voice/spin_and_bet.wav", std::ios::binary);
  spoken.seekg(44);
  std::ofstream played(recording, std::ios::binary);
  for (int16_t sample; spoken.read(reinterpret_cast<char*>(&sample), 2);) {
    float loudness = static_cast<float>(sample) / 32768;
    played.write(reinterpret_cast<const char*>(&loudness), 4);
  }
  played.close();
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
  SDL_setenv("SDL_DISKAUDIOFILEIN", recording.c_str(), 1);
  SDL_SetHintWithPriority("SDL_AUDIODRIVER", "disk", SDL_HINT_OVERRIDE);

  World world;
  std::vector<std::string> heard;
  auto recognizer = ISpeechRecognizer::Create();
  recognizer->Result.Subscribe(recognizer.get(), [&](const std::string& text) { heard.push_back(text); });
  auto bet = [](const std::string& text) { return text.find("ставка") == text.npos ? "" : text; };
  recognizer->ListenTwiceTo(bet, [](const std::string&) { return true; });
  recognizer->Start();
  for (int wait = 0; heard.size() < 2 && wait < 6000; ++wait) {
    SDL_Delay(20);
    world.Run(0.02f);
  }
  recognizer.reset();
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
  SDL_ResetHint("SDL_AUDIODRIVER");
  ASSERT_EQ(heard.size(), 2);
  EXPECT_TRUE(heard[0].starts_with("белка крути")) << heard[0];  // or "крутить", which asks for the same
  EXPECT_EQ(heard[1], "белка ставка сто рублей");
}

// Each sound of the client comes back a little later and softer. Only a voice above it is let through.
TEST(NoiseGate, TheClientsOwnSoundsWakeNobody) {
  struct Case {
    float known, voice;  // how much of it the gate is told of; how loud the player speaks from the tenth second on
    bool isHeard;
  };
  for (auto [known, voice, isHeard] : {Case{1, 0, false}, {0, 0, true}, {1, 0.3f, true}}) {
    AudioNoiseGate gate(Default<NoiseSuppressionConfig>(), Microphone::sampleRate);
    auto plays = [](int block) { return block >= 0 && block % 20 < 8 ? 0.3f : 0; };  // half a second of it, and a pause
    int opened = 0;
    for (int block = 0; block < 400; ++block) {
      float level = 0.002f + 0.25f * plays(block - 3) + (block > 160 && block % 7 < 4 ? voice : 0);
      std::vector<float> samples(1024);
      for (size_t i = 0; i < samples.size(); ++i) samples[i] = i % 8 < 4 ? level : -level;
      opened += gate.Process(samples, known * plays(block));
    }
    EXPECT_EQ(opened > 0, isHeard) << known << " " << voice;
  }
}

// A word begins softly. What lies between the words is an even hiss, whatever the room sounds like.
TEST(NoiseGate, AWordKeepsItsBeginning) {
  AudioNoiseGate gate(Default<NoiseSuppressionConfig>(), Microphone::sampleRate);
  std::vector<float> heard;
  for (int block = 0; block < 33; ++block) {
    float level = block == 30 ? 0.02f : block > 30 ? 0.2f : 0.006f;
    std::vector<float> samples(1024);
    for (size_t i = 0; i < samples.size(); ++i) samples[i] = i % 8 < 4 ? level : -level;
    gate.Process(samples);
    heard.push_back(Loudness(samples));
  }
  EXPECT_NEAR(heard[30], 0.0018f, 0.0002f);
  EXPECT_GT(heard[31], 0.016f);  // it comes out as the next block goes in
  EXPECT_NEAR(heard[32], 0.2f, 0.01f);
}
