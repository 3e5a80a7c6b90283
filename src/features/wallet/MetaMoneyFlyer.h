#pragma once
#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/ObjectPool.h"
#include "features/wallet/PriceImage.h"
#include "play/effects/FlyerMetaMoneyWithReasonPrefab.h"
#include "shell/pages/IPageNavigator.h"

namespace features::wallet {

// Where a gain flies: what an element of one reason is told.
struct ExtraDataSparkingSlot {
  bool IsLastSpark = false;  // the last bet of a sparkling slot: what was held back goes to the balance now
  Ref<Object> CenterScreen, EndPositionSpark, TopPanelPositionSpark;
};

// Marks where the elements of one reason stand: on the flyer's layer, or at the balance.
class ParentFlyerMetaMoneyWithReason : public Component {
 public:
  ReasonAddData ReasonAdd() const { return reasonAddMoney; }

 private:
  ReasonAddData reasonAddMoney = field("reasonAddMoney", ReasonAddData::None);
};

// What came, below the balance for a moment; then it goes in. It waits until the balance is in sight: a page without
// one tells itself what it gave.
class SplashMoneyAnimation : public Component {
 public:
  void Set(const std::vector<ExchangeRate>& rates, Object* money, int row, std::function<void()> callBack);

 private:
  Routine WaitForPopupsAndStart(Ref<Object> money, int row, std::function<void()> callBack);
  Ref<Text> text = field("text");
  Ref<CanvasGroup> group = field("group");
  Sequence moving;
};

// Shows what the player gained. Gains without a reason splash; a sparkling slot and the spark hunt have an element of
// their own, which features bring ("gainFlyers"). "template": of the splash.
class MetaMoneyFlyer : public Component {
 public:
  void OnStart() override;

  void ShowAddMetaMoneyAnimation(const std::vector<ExchangeRate>& rates, Object* money, std::function<void()> callBack);
  void ShowAddSparkMetaMoneyAnimationWithReason(ReasonAddData reason, const std::vector<ExchangeRate>& rates,
                                                Object* money, bool isLastSpark);
  void DropAll();  // without an end

  Event<> AnimationWithReasonEnded;

 private:
  void OnEndAnimation(ReasonAddData reason);
  void OnPageChanged(IPage* page);
  void OnSubPageChanged(ISubPage* subPage);
  void DropElements();
  ParentFlyerMetaMoneyWithReason* ParentOf(ReasonAddData reason, Object* money) const;

  Template splash = field("template");
  std::unique_ptr<ObjectPool> splashes;
  std::map<ReasonAddData, std::unique_ptr<ObjectPool>> pools;
  std::map<ReasonAddData, Ref<FlyerMetaMoneyWithReasonPrefab>> flyers;  // those in the air
  std::vector<Ref<SplashMoneyAnimation>> spawnedTemplates;
};

}  // namespace features::wallet
