#pragma once
#include <algorithm>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Template.h"
#include "slots/kit/round/SpinFeature.h"

namespace slots {

// Objects that cover cells or whole reels and stay there while the reels spin below them, for example frozen wilds or a
// ghost as tall as a reel. Each stays until it is removed, or until the free spins are over. It can also move to
// another place.
//   {"before": "Shadow", "name": "Ice", "rect": {"size": 0},
//    "components": [{"is": "ReelOverlay", "what": "games/ID/Ice"}]}
// Put it among the children of "Reels", so that winning symbols are drawn above it. The template "what" is scaled to
// the height of the cell or reel. Its TweenAnimation may have the sets "appear", "write" (when its Text changes) and
// "land" (after it has moved). A game that does more with the objects derives from this class.
class ReelOverlay : public SpinFeature {
 public:
  using SpinFeature::SpinFeature;
  static constexpr int whole = -1;  // as `row`: the object covers the whole reel
  struct Place {
    int reel = 0, row = whole;
    bool operator==(const Place&) const = default;
  };
  struct One {
    Place place;
    Ref<Object> object;
    int symbol = -1;  // the reel is changed to this symbol once it has stopped; -1: it keeps its own
    std::string text;
    bool isFlying = false;
    Vec2 size;  // of the template
  };

  void OnStart() override;
  void OnFreeSpins(bool runs) override;
  void OnReelStop(int reel) override;
  void OnSpinCancelled() override;
  void Stop() override;

  Place PlaceOf(int cell) const;  // `cell` counts through the window
  const std::vector<One>& All() const { return all; }
  One* At(Place place);  // nullptr if nothing covers the place

  // Covers a place. If something covers it already, that is returned. Pass false for `isNew` to show it without its
  // "appear" animation, for example when the player comes back into a round.
  Object* Put(Place place, int symbol = -1, bool isNew = true);
  bool Write(Place place, const std::string& text, bool isNew = true);  // returns whether the text has changed
  void Clear(float seconds = 0.3f);                                     // removes all
  void RollOut();  // removes all; they move out of the window with the reels that begin to spin
  void Remove(Place place, float seconds = 0.3f);

  // Moves an object to another place, which it covers from now on. If `to` lies beside the reels, it is removed there.
  Routine CoMove(Place from, Place to, float seconds);
  void Walk(int reels, float seconds);  // moves all objects by so many reels to the right
  bool IsFlying() const { return std::ranges::any_of(all, &One::isFlying); }

 protected:
  virtual void OnLanded(const One&) {}  // called when an object has moved to its new place

  Template what = field("what");
  float most = field("most", 100.0f);  // the template is never enlarged by more than this
  float lift = field("lift", 1.0f), liftTime = field("liftTime", 0.33f);  // by how much it grows while it moves
  // The id of a symbol without a picture. When an object leaves a reel, all cells of that reel are changed to it, so
  // that the symbols below the object don't appear.
  int nothing = field("nothing", -1);

 private:
  struct Spot {
    Vec2 middle;
    float height;
  };
  std::optional<Spot> SpotOf(Place place) const;
  void Cover(const One& one) const;  // moves and scales the object to where its place is now
  float ScaleOver(const Spot& spot, const Object* object) const;
  void ShowBelow(const One& one);  // changes the cells below the object to its `symbol`
  bool Holds(const Ref<Object>& object) const;
  static void Leave(const One& one, float seconds);
  void Bare(int reel) const;  // changes all cells of this reel to `nothing`
  Routine CoRollOut(Ref<Object> window, int reel);

  std::vector<One> all;
  std::vector<Ref<Object>> leaving;  // masks, each with an object that moves out of it
};

}  // namespace slots
