#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Particles.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Text.h"
#include "slots/instant/InstantGame.h"

// Skivvet, a coin toss: the player turns five coins to the faces that he expects, then all are thrown.
namespace games::skivvet {
using namespace slots;

NAMED_ENUM(SkivvetBetState, Idle = 0, Blocked = 1, Toss = 2, Undecided = 3, Match = 4, Miss = 5)

struct SkivvetAnimationData {
  int matchAddRotateCount = field("matchAddRotateCount", 6);  // turns on the ground, for each right coin more
  int minMatchToAddRotate = field("minMatchToAddRotate", 2);  // so many right ones, and the next coin keeps him waiting
  int flyRotateCount = field("flyRotateCount", 6);
  float groundRotateTime = field("groundRotateTime", 0.6f);  // of one turn
  float tossTargetY = field("tossTargetY", 190.0f), tossDumpY = field("tossDumpY", 16.0f);
  float tossTime = field("tossTime", 0.5f), tossDumpTime = field("tossDumpTime", 0.1f);
};

// A coin with two faces, 0 and 1, and the spot that it stands on. Half a turn shows the other face.
class SkivvetBetSpot : public Component, public IPointerClick {
 public:
  void OnCreate() override;
  void OnPointerClick(PointerEvent&) override;

  void ChangeState(SkivvetBetState value);
  void ResetCoin();     // to a face that chance chooses
  void Show(int face);  // at once
  Routine CoToss(int face, SkivvetAnimationData how);
  Routine CoSettle(int face, bool isMatch, float seconds, int turns);  // spins on its edge before it falls
  void Hurry() { spin.SetSpeed(6); }
  int Input() const { return input; }
  SkivvetBetState State() const { return state; }

  Event<> Click;
  Event<bool> Settled;  // as he expected?

 private:
  Tween Turn(float halves, float seconds);
  void ShowAngle(float halves);
  void Glow(Color color, float seconds = 0.2f);

  Ref<Object> coin = field("coin"), body = field("body");
  Ref<Image> front = field("front"), edge = field("edge"), spotLight = field("spotLight"), shade = field("shade");
  Ref<Image> guess = field("guess");  // what he expected, on the stone, once the coin shows another face
  Ref<Particles> winParticle = field("winParticle");
  Ref<TweenAnimation> motion = field("motion");
  std::vector<std::string> faces = field("faces");
  Color matchColor = field("matchColor", Color{}), missColor = field("missColor", Color{});
  Color undecidedColorStart = field("undecidedColorStart", Color{}),
        undecidedColorFinish = field("undecidedColorFinish", Color{});
  SkivvetBetState state = SkivvetBetState::Idle;
  int input = 0;
  float angle = 0;  // in half turns
  bool isRotateNow = false;
  Tween spin;  // on its edge
};

class SkivvetGame : public InstantGame {
 public:
  void OnCreate() override;
  void Choose(const Json& play) override;

 protected:
  void Prepare() override;
  void Lock(bool on) override;
  Json Input() const override;
  void OnAsked() override;
  void Show(const PlayBaseStyleGameResponse& answer) override;
  void OnResult(bool isWin) override;
  std::pair<int, int> Matches() const override { return {currentMatches, static_cast<int>(spots.size())}; }
  void Leave() override;

 private:
  Routine CoMatch(std::vector<int> expected, std::vector<int> tossed);
  Routine CoLand(size_t coin, int face, bool isMatch, int turns);
  Routine CoPay();
  bool IsHurried();  // a finger anywhere hurries the coins
  void OnPick() { PlaySound("Pick"); }
  void OnSettled(bool isMatch);
  void ShowRight(int count);  // and which prizes are still within reach
  void ShowCount(bool on);
  void OnBetChanged(Decimal bet);
  int First() const { return static_cast<int>(spots.size() - rungs.size()) + 1; }  // so many right ones win

  std::vector<Ref<SkivvetBetSpot>> spots = field("spots");
  SkivvetAnimationData animation = field("animation");
  Ref<Particles> winFx = field("winFx");
  Ref<CanvasGroup> count = field("count");  // of the right ones, while the others are still in the air
  Ref<Text> countText = field("countText");
  Ref<Text> cause = field("cause");                // the same, on a big win
  std::vector<Ref<Image>> rungs = field("rungs");  // gold behind what three, four and five right ones win
  std::vector<Ref<Text>> wins = field("wins");     // that
  Ref<Object> panel = field("panel");              // where the win counts
  Ref<TweenAnimation> friends = field("friends");  // they watch from the grass
  bool isHurried = false;
  int currentMatches = 0, right = 0;
};

}  // namespace games::skivvet
