#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/motion/TweenAnimation.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Particles.h"
#include "engine/ui/Text.h"
#include "features/jackpots/collectable/CollectableJackpotController.h"
#include "services/audio/AudioManager.h"

namespace features::jackpots {

// The jackpot of a game, beside its reels: how much is collected, counting on between the casino's reports, and how
// many chances the player has. Each bet adds its own at once. What he saw last is kept, so that nothing ever seems to
// shrink. "share": how full it is; "title": a tap makes it jump; "motion": plays "open", "jump", "chance"; "closed":
// shows while no bets are taken; "looks": colours of the title: the next jackpot has the next one.
class CollectableJackpotView : public Component {
 public:
  void OnCreate() override;
  void OnDestroy() override { SaveSum(); }
  void OnFrame() override;

  void Init(const CollectableJackpotData& data, GameName game);
  void DisableView();
  void OnDeactivate();
  void IncreaseChances(int count);

  float CollectedProgress() const { return collectedProgress; }
  Event<float> CollectedProgressChanged;

  static std::string FormatCollectedPercent(double percent);

 private:
  void DisablePlayStopButtons();  // nothing can be won here any more
  void OnProgress(const CollectableJackpotProgress& record);
  void OnChanged(bool isNew);
  void ShowPlayer(bool isDemo);
  void OpenPage();
  void OnTitle();
  double ServerSum() const;  // with what the running period should have brought by now
  void SetCollectedSum(double sum);
  void SaveSum();
  std::string SumKey() const;  // under which the sum that the player saw last is kept
  bool IsCollected() const;

  Ref<Text> sumText = field("sum"), chances = field("chances");
  Ref<Component> share = field("share");
  Ref<Button> toPage = field("toPage"), toLogin = field("toLogin"), title = field("title");
  Ref<Object> closed = field("closed");
  Ref<TweenAnimation> motion = field("motion");
  Ref<Particles> sparks = field("sparks");
  std::vector<Color> looks = field("looks");
  bool showCollectedSumAsPercent = field("showCollectedSumAsPercent", false);

  std::optional<CollectableJackpotData> jackpot;
  GameName game = noGame;
  double collectedSum = 0, lastStep = 0, lastSave = 0;
  float collectedProgress = 0;
  int lastChances = 0;
  bool isCounting = false, isDirty = false, isOpen = false;
};

}  // namespace features::jackpots
