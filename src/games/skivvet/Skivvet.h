#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Particles.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Text.h"
#include "slots/instant/InstantGame.h"

// Skivvet, a coin toss. The player turns five coins to the faces that he expects, and then all of them are tossed.
namespace games::skivvet {
using namespace slots;

NAMED_ENUM(SkivvetBetState, Idle = 0, Blocked = 1, Toss = 2, Undecided = 3, Match = 4, Miss = 5)

struct SkivvetAnimationData {
  // After `minMatchToAddRotate` right coins, the next one spins on its edge before it falls. It turns
  // `matchAddRotateCount` times, and as many times more for each further right coin.
  int matchAddRotateCount = field("matchAddRotateCount", 6);
  int minMatchToAddRotate = field("minMatchToAddRotate", 2);
  int flyRotateCount = field("flyRotateCount", 6);
  float groundRotateTime = field("groundRotateTime", 0.6f);  // how long one turn on the edge takes
  float tossTargetY = field("tossTargetY", 190.0f), tossDumpY = field("tossDumpY", 16.0f);
  float tossTime = field("tossTime", 0.5f), tossDumpTime = field("tossDumpTime", 0.1f);
};

// A coin with two faces, 0 and 1, and the spot on which it lies. A tap turns it over.
class SkivvetBetSpot : public Component, public IPointerClick {
 public:
  void OnCreate() override;
  void OnPointerClick(PointerEvent&) override;

  void ChangeState(SkivvetBetState value);
  void ResetCoin();     // shows a random face
  void Show(int face);  // shows this face at once
  Routine CoToss(int face, SkivvetAnimationData how);
  Routine CoSettle(int face, bool isMatch, float seconds, int turns);  // spins on its edge so many times, then falls
  int Input() const { return input; }
  SkivvetBetState State() const { return state; }

  Event<> Click;
  Event<bool> Settled;  // with true if it shows the face that the player expected

 private:
  Tween Turn(float halves, float seconds);
  void ShowAngle(float halves);
  void Glow(Color color, float seconds = 0.2f);

  Ref<Object> coin = field("coin"), body = field("body");
  Ref<Image> front = field("front"), edge = field("edge"), spotLight = field("spotLight"), shade = field("shade");
  Ref<Image> guess = field("guess");  // the face that the player expected, shown below the coin after the toss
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
  void Show(const PlayResult& answer) override;
  void OnResult(bool isWin) override;
  std::pair<int, int> Matches() const override { return {currentMatches, static_cast<int>(spots.size())}; }
  void Leave() override;

 private:
  Routine CoMatch(std::vector<int> expected, std::vector<int> tossed);
  void OnPick() { PlaySound("Pick"); }
  void OnSettled(bool isMatch);
  void ShowRight(int count);  // shows how many coins are right, and which prizes can still be won
  void ShowCount(bool on);
  void OnBetChanged(Decimal bet);
  int First() const { return static_cast<int>(spots.size() - rungs.size()) + 1; }  // how many right coins win a prize

  std::vector<Ref<SkivvetBetSpot>> spots = field("spots");
  SkivvetAnimationData animation = field("animation");
  Ref<Particles> winFx = field("winFx");
  Ref<CanvasGroup> count = field("count");         // shows how many coins are right so far
  Ref<Text> countText = field("countText");        // its text
  std::vector<Ref<Text>> wins = field("wins");     // what three, four and five right coins win
  std::vector<Ref<Image>> rungs = field("rungs");  // the gold behind the one of them that is reached
  Ref<TweenAnimation> friends = field("friends");  // characters who watch from the grass
  int currentMatches = 0, right = 0;
};

}  // namespace games::skivvet
