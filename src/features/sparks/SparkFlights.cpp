/*
 * Plays the flights that carry sparks to the balance, one for a sparkling slot and one for the
 * hunt. In both, Set stops the sequence that still runs, puts the moving parts back to their start
 * and builds a new sequence, which calls back at its end. Where to fly comes with the extra data.
 * The slot's item stays in sight between bets and leaves after the last spark; the hunt's hides
 * after each flight.
 */
#include "engine/ui/Layout.h"
#include "features/sparks/Sparks.h"
#include "features/wallet/MetaMoneyFlyer.h"
#include "services/text/NumberFormatHelper.h"

// How sparks reach the player's balance: `MetaMoneyFlyer` builds these for the reason of a gain.
namespace features::sparks {
namespace {

// The sparks that a sparkling slot has brought so far. Each bet sends a small one here; after the last, all fly on to
// the balance. "sparkTemplate": the small spark.
class SparkingSlotItem : public FlyerMetaMoneyWithReasonPrefab {
 public:
  void Init() override {
    amountSparkText->SetText("");
    group->SetAlpha(1);
    // MoveToTopPanel hides the background, and Set doesn't bring it back: an item used again needs
    // this call first.
    backgroundSpark->SetAlpha(1);
  }
  void SetActive(bool active) override { Host()->SetActive(active); }

  void Set(const std::vector<ExchangeRate>& rates, std::function<void()> callBack, const Param& extraData) override {
    if (auto* data = extraData.Get<ExtraDataSparkingSlot>()) flight = *data;
    // The amount replaces the former one and isn't added to it. Without a rate for sparks, the
    // last amount stays.
    if (const ExchangeRate* rate = FindByType(rates, Sparks)) amountSpark = rate->amount;
    SetActive(true);
    group->SetAlpha(1);
    // The next bet may come while a spark still flies; two sequences would pull at the same
    // objects.
    moving.Kill();
    smallSpark->SetAlpha(1);
    if (flight.CenterScreen) smallSpark->Host()->SetWorldPosition(flight.CenterScreen->WorldCenter());
    moving = Sequence(this);
    moving.Append(MoveWorldTo(smallSpark->Host(), iconSpark->Host()->WorldCenter(), 1).SetEase(Ease::InOutQuad));
    // Starts at 0.75 and lasts 0.25 seconds, so the spark has faded just when it arrives at 1. The
    // icon then swells until 1.2, the amount changes at its widest, and it is back to its size at
    // 1.55.
    moving.Insert(0.75f, FadeTo(smallSpark, 0, 0.25f));
    moving.Append(ScaleTo(iconSpark->Host(), 1.5f, 0.2f).SetEase(Ease::OutQuad));
    moving.AppendCallback([this] { ShowAmount(); });
    moving.Append(ScaleTo(iconSpark->Host(), 1, 0.35f).SetEase(Ease::OutBack));
    moving.OnComplete([this, callBack = std::move(callBack)] {
      if (callBack) callBack();
      // The callback has run by now: whoever waits for it doesn't wait for the flight to the
      // balance.
      if (flight.IsLastSpark) MoveToTopPanel();
    });
  }

 private:
  void ShowAmount() {
    amountSparkText->SetText("+ " + NumberFormatHelper::Instance().RoundedOffFormat(amountSpark, true));
    // The new text may be wider than the old one, so the layout is done again at once.
    layout::Rebuild(Host());
  }

  void MoveToTopPanel() {
    backgroundSpark->SetAlpha(0);
    moving = Sequence(this);
    moving.AppendInterval(0.8f);
    moving.Append(FadeTo(group, 0, 1).SetEase(Ease::InQuad));
    // Without a target it fades where it is, and the end is still reported, 1.8 seconds after the
    // start.
    if (flight.TopPanelPositionSpark)
      moving.Join(MoveWorldTo(Host(), flight.TopPanelPositionSpark->WorldCenter(), 1).SetEase(Ease::InOutQuad));
    moving.OnComplete([this] { OnEndAnimationInvoke(); });
  }

  Ref<CanvasGroup> smallSpark = field("sparkTemplate"), group = field("canvasGroupItem");
  Ref<Image> iconSpark = field("iconSpark"), backgroundSpark = field("backgroundSpark");
  Ref<Text> amountSparkText = field("amountSparkText");
  // Kept from Set, because the target and the mark of the last spark are read only when the small
  // spark has arrived.
  ExtraDataSparkingSlot flight;
  Decimal amountSpark;
  Sequence moving;
};
const Component::Known<SparkingSlotItem> slot;

// A spark of the hunt: comes up in the middle of the screen, turns once and flies into the balance.
class HuntSparkItem : public FlyerMetaMoneyWithReasonPrefab {
 public:
  void SetActive(bool active) override { Host()->SetActive(active); }

  void Set(const std::vector<ExchangeRate>&, std::function<void()> callBack, const Param& extraData) override {
    auto* flight = extraData.Get<ExtraDataSparkingSlot>();
    SetActive(true);
    moving.Kill();
    Object* icon = iconSpark->Host();
    icon->SetRotation(0);
    icon->SetScale(0.0f);
    // The last flight left the icon at the balance; it has to start from its own place again.
    icon->SetPosition({});
    group->SetAlpha(0);
    moving = Sequence(this);
    moving.Append(FadeTo(group, 1, 0.5f));
    moving.Join(ScaleTo(icon, 1, 0.5f).SetEase(Ease::OutBack));
    // It comes up until 0.5 seconds and turns until 1.5; then shrinking, fading and flying share
    // the last second, up to 2.5.
    moving.Append(RotateTo(icon, 180, 1).SetEase(Ease::InOutQuad));
    moving.Append(ScaleTo(icon, 0.5f, 1).SetEase(Ease::InQuad));
    moving.Join(FadeTo(group, 0, 1).SetEase(Ease::InQuad));
    if (flight && flight->TopPanelPositionSpark)
      moving.Join(MoveWorldTo(icon, flight->TopPanelPositionSpark->WorldCenter(), 1).SetEase(Ease::InOutQuad));
    moving.OnComplete([this, callBack = std::move(callBack)] {
      // Hidden before the callback: if that starts another flight with this item, it stays in
      // sight.
      SetActive(false);
      if (callBack) callBack();
    });
  }

 private:
  Ref<Image> iconSpark = field("iconSpark");
  Ref<CanvasGroup> group = field("canvasGroupItem");
  Sequence moving;
};
const Component::Known<HuntSparkItem> hunt;

}  // namespace
}  // namespace features::sparks
