#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "core/Names.h"

namespace core {

// Where the player is about to get to.
struct Destination {
  PageId page{};
  SubPageId subPage{};   // nothing: the page anew
  bool isOnTop = false;  // the present page stays below it
};

// What he reads before he is led away. What is left out comes from the common question whether to leave the game.
struct LeaveQuestion {
  std::string text, title, stay, leave;
  std::function<void(std::function<void()> goOn)> end;  // ends what was under way, then lets him go on
};

// Something that a player has under way: a round, a battle, a payment on his bank's page. Whoever holds such a thing
// registers it when it is created; pages (`shell::OpenPage`), popups and restarts then ask here.
class IUnderway {
 public:
  virtual ~IUnderway() = default;
  virtual bool IsUnderway() const = 0;  // nothing that comes by itself covers it, leads away or restarts the client
  virtual std::optional<LeaveQuestion> AsksBefore(const Destination& where) const { return {}; }  // he may go unasked
  virtual PageId GoesOnAt() const { return {}; }  // it goes on there without him: his way to the lobby leads back to it
  virtual bool IsUndisturbed() const { return false; }  // pushes and links are dropped
  virtual bool GoesOnHidden() const { return false; }   // it can't wait until he shows a minimised client again
};

void RegisterUnderway(IUnderway* one);  // until it is destroyed
std::vector<IUnderway*> AllUnderway();  // that are registered, whether they have something under way or not
bool IsAnythingUnderway();
bool IsUndisturbed();
bool GoesOnHidden();
void WhenNothingIsUnderway(std::function<void()> run);  // at once, or on a later frame

}  // namespace core
