#include "core/Analytic.h"
#include "core/market/CountryContainer.h"
#include "core/market/InfoMQContainer.h"
#include "core/time/FpsCounter.h"
#include "engine/data/Localization.h"
#include "engine/device/AppLifecycle.h"
#include "engine/files/Preferences.h"
#include "engine/ui/Toggle.h"
#include "services/popups/PopupUniversal.h"
#include "services/popups/ShowPopup.h"
#include "shell/settings/FullAnimationNode.h"

namespace shell {
namespace {

constexpr const char *launchesKey = "AmountEnteres", *denialKey = "DenialOfNotifications", *rateKey = "FpsAvarge",
                     *firstAskKey = "FirstAsk";

void Store(const char* key, auto value) {
  Preferences::Shared().Set(key, value);
  Preferences::Shared().Save();
}

}  // namespace

// Offers fewer animations on a slow phone and all of them on a fast one, where the market leaves that to the player.
class FullAnimationsChecker : public Component {
 public:
  void OnStart() override {
    Store(launchesKey, Preferences::Shared().GetInt(launchesKey, 0) + 1);
    rate.Start();
    AppLifecycle::Shared().Paused.Subscribe(this, &FullAnimationsChecker::OnPaused);
    if (ShallOffer()) Offer();
  }

 private:
  void OnPaused(bool paused) {
    if (!paused) return rate.Start();
    Store(rateKey, rate.FpsAverage * (InfoMQContainer::LowLevelFPS() ? 0.25f : 1));
    rate.Stop();
  }
  bool ShallOffer() const {
    auto& stored = Preferences::Shared();
    if (CountryContainer::Current().typeShowAnimation != TypeShowAnimation::OfferChoice) return false;
    if (stored.GetInt(firstAskKey, 1) == 1) return true;
    if (stored.GetInt(denialKey, 0) == 1 || stored.GetInt(launchesKey, 0) < launchesCount) return false;
    float average = stored.GetFloat(rateKey, 0);
    if (average <= 0) return false;  // never measured
    if (animations.NeedFullAnimation() ? average >= static_cast<float>(boundLowerFps)
                                       : average <= static_cast<float>(boundUpperFps))
      return false;
    Store(launchesKey, 0);
    return true;
  }
  void Offer() {
    bool isFull = animations.NeedFullAnimation();
    IPopup* popup =
        ShowPopup(PopupData::UseFullAnimations, isFull ? "DisableFullAnimationTitle" : "EnableFullAnimationTitle",
                  isFull ? "DisableFullAnimationDescription" : "EnableFullAnimationDescription",
                  {isFull ? "ButtonAgreeTweenAnimation" : "ButtonAgreeFullAnimation",
                   [isFull] {
                     FullAnimationNode().FastChangeUseFullAnimation(!isFull);
                     Analytic::Send({"mq_animation_clicked", {{"mq_on", !isFull}}});
                   }},
                  PopupButton{"Cancel"});
    if (popup) Store(firstAskKey, 0);
  }
  int boundLowerFps = field("boundLowerFps", 30), boundUpperFps = field("boundUpperFps", 50),
      launchesCount = field("launchesCount", 5);
  FullAnimationNode animations;
  FpsCounter rate;
};

// That offer, with a box to be asked no more.
class PopupUseFullAnimations : public PopupStandard {
 public:
  void Initialize(int variantId) override {
    PopupStandard::Initialize(variantId);
    if (!toggle) return;
    toggle->SetOnSilently(Preferences::Shared().GetInt(denialKey, 0) == 1);
    toggle->Changed.Subscribe(this, &PopupUseFullAnimations::OnToggle);
  }

 private:
  void OnToggle(bool denied) { Store(denialKey, denied ? 1 : 0); }
  Ref<Toggle> toggle = field("toggle");
};

namespace {
const Component::Known<FullAnimationsChecker> checker;
const Component::Known<PopupUseFullAnimations> popup;
}  // namespace

}  // namespace shell
