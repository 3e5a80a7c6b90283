#pragma once
#include <algorithm>
#include <cstddef>
#include <stdexcept>
#include <utility>
#include <vector>

#include "engine/Layers.h"

namespace engine {

// The views of a list that recycles them: what leaves one end of the visible part comes in at the other.
template <class T> class LoopList {
 public:
  LoopList() = default;
  explicit LoopList(int capacity) : list(static_cast<size_t>(std::max(capacity, 0))) {}

  void ToLeft() {  // the first becomes the last
    if (!list.empty()) std::rotate(list.begin(), list.begin() + 1, list.end());
  }
  void ToRight() {  // the last becomes the first
    if (!list.empty()) std::rotate(list.begin(), list.end() - 1, list.end());
  }

  int Length() const { return static_cast<int>(list.size()); }
  T& operator[](int index) { return list.at(static_cast<size_t>(index)); }
  const T& operator[](int index) const { return list.at(static_cast<size_t>(index)); }
  int IndexOf(const T& item) const {  // -1 when it isn't there
    auto place = std::find(list.begin(), list.end(), item);
    return place == list.end() ? -1 : static_cast<int>(place - list.begin());
  }
  bool Contains(const T& item) const { return IndexOf(item) >= 0; }
  void Add(T item) { list.push_back(std::move(item)); }
  void Insert(int index, T item) {
    if (index < 0 || index > Length()) throw std::out_of_range("no such place in the list");
    list.insert(list.begin() + index, std::move(item));
  }
  void RemoveAt(int index) {
    (*this)[index];
    list.erase(list.begin() + index);
  }
  bool Remove(const T& item) {
    int index = IndexOf(item);
    if (index >= 0) RemoveAt(index);
    return index >= 0;
  }
  void Clear() { list.clear(); }

  auto begin() { return list.begin(); }
  auto end() { return list.end(); }
  auto begin() const { return list.begin(); }
  auto end() const { return list.end(); }

 private:
  std::vector<T> list;
};

}  // namespace engine
