#include <SDL.h>
#include <gtest/gtest.h>

#include <fstream>

#include "engine/base/Home.h"
#include "engine/files/Files.h"
#include "engine/scene/World.h"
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
  recognizer->Start();
  for (int wait = 0; heard.size() < 2 && wait < 1000; ++wait) {
    SDL_Delay(20);
    world.Run(0.02f);
  }
  recognizer.reset();
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
  SDL_ResetHint("SDL_AUDIODRIVER");
  EXPECT_EQ(heard, (std::vector<std::string>{"белка крути", "белка ставка сто рублей"}));
}
