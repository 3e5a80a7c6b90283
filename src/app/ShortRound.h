#pragma once
#include <functional>
#include <string>
#include <vector>

#include "app/Layers.h"
#include "engine/scene/Component.h"

namespace app {

// Plays a little by itself, with a finger on the screen like anybody: lobby, a game, a few spins, back. It says what it
// does and saves pictures on the way. Stands above the scenes and ends the app when it is through.
class ShortRound : public Component {
 public:
  // `spins`: a word for each, and what to prepare before it.
  struct Spin {
    std::string name;
    std::function<void()> prepare;
  };
  std::function<bool(const std::string& name)> save;
  std::vector<Spin> spins;
  bool followsLink = false;  // it only shows where the link leads that has opened the client
  bool IsDone() const { return done; }

  void OnStart() override { CoPlay(); }

 private:
  Routine CoPlay();
  Routine CoReach(std::function<bool()> place, std::string name);  // or says that it wasn't reached, and gives up
  Routine CoSpin(Spin spin);
  void Say(const std::string& text) const;
  void Tap(const Object* object) const;
  void GiveUp(const std::string& text);
  void End();

  bool failed = false, done = false;
};

}  // namespace app
