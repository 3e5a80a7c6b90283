#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Template.h"

namespace play {

// No page uses these yet.

// The part of a game's lobby data that names them.
struct LobbyGame {
  std::string serverId = field("serverId");
  std::vector<Template> gameElements = field("gameElements");
};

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

// Builds them once, and destroys them with the page's requests.
class GameElements : public Owner {
 public:
  explicit GameElements(std::shared_ptr<const LobbyGame> game) : game(std::move(game)) {}
  ~GameElements() override;
  void Init(std::function<void()> done);  // `done` follows when all are ready
  GameElementList List() const { return GameElementList(elements); }

 private:
  std::shared_ptr<const LobbyGame> game;
  std::vector<Ref<IGameElement>> elements;
  std::vector<Ref<Object>> pieces;
  bool isBuilt = false;
  int times = 0;  // answers to an earlier `Init` are ignored
  size_t ready = 0;
};

}  // namespace play
