#pragma once
#include <algorithm>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Template.h"
#include "slots/kit/round/SpinFeature.h"

namespace slots {

// What stands over cells or whole reels while they turn below: wilds under ice, a ghost as tall as a reel, a light. It
// stays until it is taken away or its series of free spins is over, and it may travel.
//   {"before": "Shadow", "name": "Ice", "rect": {"size": 0}, "components": [{"is": "ReelOverlay", "what": "games/ID/Ice"}]}
// among the children of "Reels": then what has won shows above it. The template gives it a size; it is built as high as
// what it covers. Its TweenAnimation may have the sets "appear", "write" (its Text changes) and "land" (after a
// flight). A game that does more with it derives from this.
class ReelOverlay : public SpinFeature {
 public:
  using SpinFeature::SpinFeature;
  static constexpr int whole = -1;  // a reel, in place of a row
  struct Place {
    int reel = 0, row = whole;
    bool operator==(const Place&) const = default;
  };
  struct One {
    Place place;
    Ref<Object> object;
    int symbol = -1;  // which the reel shows below it once it stands; -1: whatever has landed there
    std::string text;
    bool isFlying = false;
    Vec2 size;  // as it was built
  };

  void OnStart() override;
  void OnFreeSpins(bool runs) override;
  void OnReelStop(int reel) override;
  void OnSpinCancelled() override;
  void Stop() override;

  Place PlaceOf(int cell) const;  // of the window
  const std::vector<One>& All() const { return all; }
  One* At(Place place);  // nullptr for an empty place

  Object* Put(Place place, int symbol = -1, bool isNew = true);  // what stands there already stays, and isn't new
  bool Write(Place place, const std::string& text, bool isNew = true);  // whether that is news
  void Clear(float seconds = 0.3f);
  void RollOut();  // all of it, with the reels that begin to turn, as if it were a symbol of theirs
  void Remove(Place place, float seconds = 0.3f);

  // It belongs to the other place at once, and is over it in the end. One that moves beyond the reels is removed.
  Routine CoMove(Place from, Place to, float seconds);
  void Walk(int reels, float seconds);  // all of them, to the right
  bool IsFlying() const { return std::ranges::any_of(all, &One::isFlying); }

 protected:
  virtual void OnLanded(const One&) {}

  Template what = field("what");
  float most = field("most", 100.0f);                                     // never larger than so many times its size
  float lift = field("lift", 1.0f), liftTime = field("liftTime", 0.33f);  // so much larger it is while it travels
  int nothing = field("nothing", -1);  // a symbol without a picture: else the reel's own look out below what leaves it

 private:
  struct Spot {
    Vec2 middle;
    float height;
  };
  std::optional<Spot> SpotOf(Place place) const;
  void Cover(const One& one) const;  // its place, as it is now
  float ScaleOver(const Spot& spot, const Object* object) const;
  void ShowBelow(const One& one);
  bool Holds(const Ref<Object>& object) const;
  static void Leave(const One& one, float seconds);
  void Bare(int reel) const;
  Routine CoRollOut(Ref<Object> window, int reel);

  std::vector<One> all;
  std::vector<Ref<Object>> leaving;  // windows, with what rolls out of them
};

}  // namespace slots
