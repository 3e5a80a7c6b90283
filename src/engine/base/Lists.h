#pragma once
#include <algorithm>
#include <functional>
#include <stdexcept>
#include <vector>

#include "engine/base/Random.h"

namespace engine {

template <class T> bool Contains(const std::vector<T>& list, const std::type_identity_t<T>& element) {
  return std::find(list.begin(), list.end(), element) != list.end();
}

template <class T> void AddUnique(std::vector<T>& list, std::type_identity_t<T> element) {
  if (!Contains(list, element)) list.push_back(std::move(element));
}

template <class T, class Range> void AddRangeUnique(std::vector<T>& list, const Range& elements) {
  for (const auto& element : elements) AddUnique(list, element);
}

// An empty one outside the list.
template <class List> typename List::value_type At(const List& list, std::type_identity_t<ptrdiff_t> index) {
  return index >= 0 && index < std::ssize(list) ? list[index] : typename List::value_type();
}

// By a member or a function of each element; equals keep their order. For short lists. (The compiler warns about what
// std::stable_sort does inside.)
template <class T, class Key> void SortBy(std::vector<T>& list, Key key) {
  auto less = [&](const T& a, const T& b) { return std::invoke(key, a) < std::invoke(key, b); };
  for (auto next = list.begin(); next != list.end(); ++next)
    std::rotate(std::upper_bound(list.begin(), next, *next, less), next, next + 1);
}

// Up to `count` elements from different places, in random order.
template <class T> std::vector<T> TakeRandomly(std::vector<T> list, int count, Random& random = Random::Shared()) {
  size_t wanted = std::min(static_cast<size_t>(std::max(count, 0)), list.size());
  for (size_t i = 0; i < wanted; ++i)
    std::swap(list[i], list[random.Next(static_cast<int>(i), static_cast<int>(list.size()))]);
  list.erase(list.begin() + static_cast<ptrdiff_t>(wanted), list.end());
  return list;
}

// From one place up to another, which is left out. Throws when there is no such part.
template <class T> std::vector<T> Slice(const std::vector<T>& list, size_t from, size_t to) {
  if (to < from) throw std::out_of_range("indexFrom is bigger than indexTo!");
  if (to > list.size()) throw std::out_of_range("the list ends before indexTo");
  return {list.begin() + static_cast<ptrdiff_t>(from), list.begin() + static_cast<ptrdiff_t>(to)};
}

}  // namespace engine
