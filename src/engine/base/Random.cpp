/*
 * Derives whole numbers and fractions from one 64-bit state that each draw moves on. Changing how
 * many draws a method takes, or how it scales them, changes what a given seed shows.
 */
#include "engine/base/Random.h"

#include <random>

namespace engine {

Random::Random() : state(std::random_device()() | static_cast<uint64_t>(std::random_device()()) << 32) {}

Random& Random::Shared() {
  static Random shared;
  return shared;
}

// SplitMix64: one addition and three mixing steps, good for 2^64 draws.
uint64_t Random::Draw() {
  uint64_t z = state += 0x9E3779B97F4A7C15;
  z = (z ^ z >> 30) * 0xBF58476D1CE4E5B9;
  z = (z ^ z >> 27) * 0x94D049BB133111EB;
  return z ^ z >> 31;
}

int Random::Next(int count) { return Next(0, count); }

int Random::Next(int from, int below) {
  // An empty range takes no draw, so the sequence stays where it was.
  if (below <= from) return from;
  auto width = static_cast<uint64_t>(static_cast<int64_t>(below) - from);
  // Scales the draw to the width by keeping the upper half of a 128-bit product: a draw of 2^63
  // with a width of 6 gives 3.
  return static_cast<int>(from + static_cast<int64_t>(static_cast<unsigned __int128>(Draw()) * width >> 64));
}

double Random::NextDouble() { return static_cast<double>(Draw() >> 11) * 0x1p-53; }

float Random::Range(float from, float to) {
  // 24 bits divided by their largest value, so the share can be exactly 1.
  return from + (to - from) * static_cast<float>(static_cast<double>(Draw() >> 40) / 0xFFFFFF);
}

}  // namespace engine
