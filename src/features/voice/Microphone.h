#pragma once
#include <deque>
#include <functional>
#include <mutex>
#include <random>
#include <span>
#include <vector>

#include "features/voice/VoiceConfig.h"

namespace features::voice {

// How loud the client's own sounds come back through the microphone: a little later than they are played, and in a
// strength that stays the same as long as the phone lies where it lies. That is learnt from loudness alone.
class OwnSound {
 public:
  float Hear(float level, float playing);  // of each block; returns how loud they may be in it

 private:
  static constexpr size_t recentBlocks = 8, learntBlocks = 200;
  std::deque<float> levels, played;  // of the last half second: it may take that long to come back
  // What came back of it; much, until it is known.
  std::deque<float> shares = std::deque<float>(learntBlocks / 8, 0.3f);
};

// Lets speech through and silences what lies between the words. It learns how loud the room is, and what the client
// plays itself counts as a part of it. A voice has begun before it is noticed: so each block comes out as the next one
// goes in, and the one before a voice is let through with it. Each has to be as long as the first.
class AudioNoiseGate {
 public:
  AudioNoiseGate(const NoiseSuppressionConfig& config, int sampleRate);
  bool Process(std::span<float> samples, float playing = 0);  // changes them; true while somebody speaks

 private:
  float openThreshold, closeThreshold, attackCoeff, releaseCoeff;
  float noiseFloor = 0.01f, currentGain = 0.05f;
  bool isOpen = false;
  OwnSound own;
  std::vector<float> before;
  std::minstd_rand chance;
};

// The device's microphone: 16,000 samples a second, from -1 to 1. They arrive on a thread of their own.
class Microphone {
 public:
  static constexpr int sampleRate = 16000;
  using Listener = std::function<void(std::span<float> samples)>;

  Microphone() = default;
  ~Microphone() { Close(); }
  Microphone(const Microphone&) = delete;

  bool Open(Listener listener);  // false: it can't be had
  void Close();
  void Take(std::span<float> samples);  // as if they had been recorded

  std::vector<float> Latest(size_t count) const;  // for what moves with the voice

 private:
  uint32_t device = 0;
  Listener listener;
  mutable std::mutex guard;
  std::vector<float> recent;
};

float Loudness(std::span<const float> samples);                            // the root of the mean square
float GoertzelMagnitude(std::span<const float> samples, float frequency);  // how much of one tone there is

}  // namespace features::voice
