#include "games/jossamir/Jossamir.h"

#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "core/names/RemoteConfigParam.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Text.h"
#include "play/rules/RulesPages.h"
#include "slots/config/AnimationConfigSetter.h"
#include "slots/kit/cells/Flight.h"
#include "slots/kit/round/LineSlotView.h"
#include "slots/view/SlotBackgroundController.h"
#include "slots/view/SlotGameSecretsAnalytic.h"

namespace games::jossamir {

void Rise(const Template& label, Object* trailParent, const std::string& text, Vec2 from) {
  Object* one = label.Build(trailParent);
  one->NeedBelow<Text>()->SetText(text);
  Flights::Below(trailParent).Send(one, from + Vec2{0, 62}, from + Vec2{0, 100}, 1);
}

namespace {

struct JossamirRules : LineRules {
  bool HasAnticipation(const LineOutput&, int, bool) const override {
    return false;
  }  // only the sixth reel is exciting
};

class JossamirSlotView : public LineSlotView {
 public:
  void Init(SlotDataStorage* storage, GameName name) override {
    auto* remote = core::GetController<core::RemoteConfig>();
    Dress(remote && remote->IsRemoteValuesReceivedOrError() &&
          remote->GetBoolValue(core::RemoteConfigParam::JossamirPicABTest));
    LineSlotView::Init(storage, name);
  }
  void DestroyGame() override {
    LineSlotView::DestroyGame();
    Dress(false);
  }
  // It is night as soon as free spins are won, not only once they begin.
  void PlayBonusGame(const Param& output, std::function<void()> callback) override {
    const LineOutputPtr* result = output.Get<LineOutputPtr>();
    if (result && *result && Of<Result>(**result).BeginsSpins() && Of<Result>(**result).Respins.empty())
      background->ChangeBackground(true, true);
    LineSlotView::PlayBonusGame(output, std::move(callback));
  }

 protected:
  void OnScatterPopup() override {
    LineSlotView::OnScatterPopup();
    if (Of<Result>(*Output()).BeginsSpins()) background->ChangeBackground(true, true);
  }

 private:
  void Dress(bool isEvening);
  Ref<SlotBackgroundController> background = field("background");
};

// If the casino's settings say so, the cats wear evening dress: on the reels, when they win, and in the rules.
void JossamirSlotView::Dress(bool isEvening) {
  constexpr std::string_view evening = "_dressed";
  bool isNew = false;
  for (SlotIcon& symbol : config->icons) {
    std::string wanted =
        symbol.Icon.substr(0, symbol.Icon.size() - (symbol.Icon.ends_with(evening) ? evening.size() : 0));
    if (isEvening && Picture::Exists(wanted + std::string(evening))) wanted += evening;
    isNew |= std::exchange(symbol.Icon, wanted) != wanted;
  }
  if (!isNew) return;
  if (auto* moves = Get<AnimationConfigSetter>()) {
    moves->ClearAnimConfigList();
    moves->OnCreate();
  }
  auto* rules = Host()->GetBelow<play::RulesBetPagePresenter>(Inactive::Include);
  if (!rules || !rules->Model()) return;
  rules->InitPaytable.Raise();
  rules->BetChanged.Raise(rules->Model()->Bet());
}

// ---- who taps into the dark finds somebody there, each time somebody else

class JossamirSecretController : public Component, public IPointerClick {
 public:
  void OnStart() override {
    view = GetInParents<LineSlotView>();
    view->SlotViewInit.Subscribe(this, [this] { currentFXIndex = 0; });
  }
  void OnPointerClick(PointerEvent& event) override {
    if (activeFXInstance || fxTemplates.empty() || !view->IsActiveView()) return;
    Object* one = fxTemplates[currentFXIndex++ % fxTemplates.size()].Build(Host());
    one->SetWorldPosition(event.place);
    CallLater(one, duration, [one] { one->Destroy(); });
    activeFXInstance = one;
    if (auto* secrets = view->Get<SlotGameSecretsAnalytic>())
      secrets->IncreaseSecretActivatesCount("click", 1, SecretActivationType::Click);
  }

 private:
  std::vector<Template> fxTemplates = field("fxTemplates");
  float duration = field("duration", 1.0f);
  size_t currentFXIndex = 0;
  Ref<Object> activeFXInstance;
  Ref<LineSlotView> view;
};

const Component::Known<JossamirRules> rules;
const Component::Known<JossamirSlotView> view;
const Results::Known<Result> result("jossamir");
const Component::Known<JossamirSecretController> secret;

}  // namespace
}  // namespace games::jossamir
