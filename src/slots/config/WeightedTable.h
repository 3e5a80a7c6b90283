#pragma once
#include <algorithm>
#include <vector>

#include "engine/base/Random.h"

namespace slots {

// Draws one of several entries at random, each with a chance in proportion to its weight.
template <class T> class WeightedTable {
 public:
  void Add(T value, int weight) { entries.emplace_back(std::move(value), sum += std::max(0, weight)); }
  bool Empty() const { return entries.empty(); }

  const T* Draw(Random& random = Random::Shared()) const {
    if (entries.empty()) return nullptr;
    int drawn = sum > 0 ? random.Next(sum) : 0;
    for (const auto& [value, upTo] : entries)
      if (drawn < upTo) return &value;
    return &entries.front().first;
  }

 private:
  std::vector<std::pair<T, int>> entries;  // with the sum of all weights up to the entry
  int sum = 0;
};

}  // namespace slots
