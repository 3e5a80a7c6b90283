#pragma once
#include <functional>
#include <vector>

#include "engine/base/Ref.h"

namespace play {

// An additional component of a game page that the game can use.
class IGameElement {
 public:
  virtual ~IGameElement() = default;
  virtual bool IsInitialized() const = 0;
  virtual void Init(std::function<void()> onInit) = 0;  // calls `onInit` when it is ready
};

class GameElementList {
 public:
  explicit GameElementList(std::vector<Ref<IGameElement>> elements) : elements(std::move(elements)) {}

  template <class T> T* Get() const {  // only of exactly this class, not of a derived one
    for (const auto& element : elements)
      if (IGameElement* one = element; one && typeid(*one) == typeid(T)) return dynamic_cast<T*>(one);
    return nullptr;
  }

 private:
  std::vector<Ref<IGameElement>> elements;
};

}  // namespace play
