#pragma once
#include <cstddef>
#include <cstdint>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/Layers.h"

namespace engine {

// Random numbers. The same seed gives the same draws on every machine and in every version: what a server's seed shows
// to one player, a replay shows to another. Without a seed each run differs.
class Random {
 public:
  Random();
  explicit Random(uint64_t seed) : state(seed) {}
  static Random& Shared();  // for whatever is cosmetic; tests may seed it

  int Next(int count);            // 0 to count - 1
  int Next(int from, int below);  // from to below - 1; `from` if `below` is no larger
  double NextDouble();            // 0 to below 1
  int Range(int from, int below) { return Next(from, below); }
  float Range(float from, float to);  // both ends included
  bool Chance(double share) { return NextDouble() < share; }

  // Any element of a list, `otherwise` where it has none.
  template <class List, class T = std::remove_cvref_t<decltype(*std::begin(std::declval<const List&>()))>>
  T Pick(const List& list, std::type_identity_t<T> otherwise = {}) {
    int count = static_cast<int>(std::size(list));
    return count ? T(*std::next(std::begin(list), Next(count))) : otherwise;
  }

  template <class T> void Shuffle(std::vector<T>& list) {
    for (size_t left = list.size(); left > 1; --left) std::swap(list[left - 1], list[Next(static_cast<int>(left))]);
  }

 private:
  uint64_t Draw();
  uint64_t state;
};

}  // namespace engine
