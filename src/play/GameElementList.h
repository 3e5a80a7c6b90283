#pragma once
#include <functional>
#include <vector>

#include "engine/base/Ref.h"

namespace play {

// An extra piece of a game page that a game may want to know.
class IGameElement {
 public:
  virtual ~IGameElement() = default;
  virtual bool IsInited() const = 0;
  virtual void Init(std::function<void()> onInit) = 0;  // says when it is ready
};

class GameElementList {
 public:
  explicit GameElementList(std::vector<Ref<IGameElement>> elements) : elements(std::move(elements)) {}

  template <class T> T* Get() const {  // exactly that class, no heir of it
    for (const auto& element : elements)
      if (IGameElement* one = element; one && typeid(*one) == typeid(T)) return dynamic_cast<T*>(one);
    return nullptr;
  }

 private:
  std::vector<Ref<IGameElement>> elements;
};

}  // namespace play
