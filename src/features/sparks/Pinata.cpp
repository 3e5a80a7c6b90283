#include "api/PatientOrder.h"
#include "api/requests/AccountRequests.h"
#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/names/PageId.h"
#include "core/prizes/PrizeNames.h"
#include "core/prizes/PrizeSprites.h"
#include "core/time/ServerClock.h"
#include "engine/base/Format.h"
#include "engine/data/Localization.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Particles.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/UIExtensions.h"
#include "features/sparks/PinataDebugOptions.h"
#include "features/sparks/SparkRequests.h"
#include "features/sparks/SparksData.h"
#include "lobby/tiles/LinkPanel.h"
#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"
#include "models/balance/Gains.h"
#include "services/device/VibrationManager.h"
#include "services/popups/ShowPopup.h"
#include "services/popups/Unheard.h"
#include "services/text/NumberFormatHelper.h"
#include "shell/network/Patiently.h"
#include "shell/network/TellRefusal.h"
#include "shell/pages/IPageNavigator.h"
#include "shell/tabs/SubPageWithTab.h"
#include "shell/timers/BasicCountdownTimer.h"
#include "shell/timers/DigitalTimerAnimation.h"
#include "shell/widgets/PriceLabel.h"

// A pinata that hangs on its rope until enough taps have burst it; the casino says what it held.
namespace features::sparks {
namespace {

// Swings away from each tap, and comes to rest once nobody taps any more. "swing": turns about the top of its rope;
// "pictures": whole, and ever more torn.
class PinataObject : public Component, public IPointerDown {
 public:
  Event<Vec2> PinataClicked;  // where it was hit
  Event<> PinataExploded;

  int Hits() const { return hits; }
  int Left() const { return left; }

  void Hang() {
    left = hits;
    speed = 0;
    angle = 12;  // it has just been hung up
    swing->SetScale(1);
    group->SetAlpha(1);
    ShowDamage();
    Host()->SetActive(true);
  }

  void OnPointerDown(PointerEvent& event) override {
    if (left <= 0) return;
    Vec2 middle = body->WorldCenter();
    speed += (event.place.x < middle.x ? 1 : -1) * PinataDebugOptions::Instance().Force;
    lastHit = 0;
    if (PinataDebugOptions::Instance().ShowsHits) MarkHit(event.place);
    KillTweens(body.Get(), true);
    PunchScale(body, {0.1f, -0.1f}, 0.3f);
    --left;
    ShowDamage();
    PinataClicked.Raise(event.place);
    if (left == 0) PinataExploded.Raise();
  }

  void MarkHit(Vec2 place) {
    static const Template circle = Template::FromJson(*Json::Parse(
        R"({"rect": {"size": 28}, "components": [{"is": "Image", "color": "#FF2020", "alpha": 0.6, "radius": 14, "raycast": false}]})"));
    Object* mark = circle.Build(Host());
    mark->SetWorldPosition(place);
    CallLater(this, 1, [mark = Ref(mark)] {
      if (mark) mark->Destroy();
    });
  }

  void TakeDown() {  // also in the middle of its burst
    bursting.Kill();
    Host()->SetActive(false);
  }

  // It shrinks, and flies apart then: `torn`.
  void Burst(std::function<void()> torn, std::function<void()> done) {
    constexpr float time = 0.5f;
    bursting = Sequence(this);
    bursting.Append(ScaleTo(swing, 0.8f, time).SetEase(Ease::Linear));
    bursting.AppendCallback(std::move(torn));
    bursting.Append(ScaleTo(swing, 1.5f, time).SetEase(Ease::Linear));
    bursting.Join(FadeTo(group, 0, time).SetEase(Ease::Linear));
    bursting.OnComplete([this, done = std::move(done)] {
      Host()->SetActive(false);
      done();
    });
  }

  // In equal steps, so that it swings alike on every phone.
  void OnFrame() override {
    constexpr float step = 1 / 120.0f;
    for (due += World::Current().time.delta; due >= step; due -= step) {
      lastHit += step;
      speed -= 9 * std::sin(angle * std::numbers::pi_v<float> / 180) * 57 * step;
      speed *= 1 - (lastHit < 2 ? 0.6f : 2.4f) * step;
      angle = std::clamp(angle + speed * step, -70.0f, 70.0f);
    }
    // The longer the rope, the less it turns: it never leaves the screen.
    float room = std::clamp((Host()->Size().x - body->Size().x) / 2 - 16, 20.0f, 130.0f);  // on either side
    float widest = room / swing->Size().y * 180 / std::numbers::pi_v<float>;
    swing->SetRotation(widest * std::tanh(angle / widest));
  }

 private:
  void ShowDamage() {
    if (pictures.empty()) return;
    size_t stage = static_cast<size_t>(hits - left) * pictures.size() / static_cast<size_t>(std::max(1, hits));
    picture->SetPictureName(pictures[std::min(stage, pictures.size() - 1)]);
  }

  Ref<Image> picture = field("body");
  std::vector<std::string> pictures = field("pictures");
  Ref<Object> swing = field("swing"), body = field("body");
  Ref<CanvasGroup> group = field("group");
  int hits = field("clickCount", 20), left = 0;
  float angle = 0, speed = 0, lastHit = 0, due = 0;
  Sequence bursting;
};
const Component::Known<PinataObject> pinataKnown;

std::string TextOf(const AmountType& won) {
  return Format(Term("Sparks_Description_PrizePopupPinata"),
                NumberFormatHelper::Instance().GetCurrencyFormat(won.Amount) + " " +
                    PriceLabel::WordOf(won.Currency, won.Amount) + " " +
                    GetSpriteInLocalizationByType(BridgerCurrency.at(won.Currency)));
}

// What it held. "prize": its picture.
class PrizePopupPinata : public Component {
 public:
  Event<> PinataFinished;

  void OnCreate() override {
    SetActiveWithInteractable(group, false);
    getPrizeButton->Clicked.Subscribe(this, &PrizePopupPinata::OnClickGetPrize);
    IPlayer::Changed.Subscribe(this, &PrizePopupPinata::Vanish);
  }

  void Vanish() {
    KillTweens(group.Get());
    SetActiveWithInteractable(group, false);
  }
  void ShowPopup(const AmountType& won) {
    prize->SetPictureName(PriceLabel::PictureOf(won.Currency));
    rewardText->SetText(TextOf(won));
    KillTweens(group.Get());
    SetActiveWithInteractable(group, true);
    group->SetAlpha(0);
    prize->Host()->SetScale(0.3f);
    FadeTo(group, 1, time);
    ScaleTo(prize->Host(), 1, time).SetEase(Ease::OutBack).SetDelay(time);
  }

 private:
  void OnClickGetPrize() {
    group->SetInteractable(false);
    FadeAnew(group, 0, time).OnComplete([this] { SetActiveWithInteractable(group, false); });
    PinataFinished.Raise();
  }
  Ref<Button> getPrizeButton = field("getPrizeButton");
  Ref<CanvasGroup> group = field("canvasGroup");
  Ref<Image> prize = field("prize");
  Ref<Text> rewardText = field("rewardText");
  static constexpr float time = 0.5f;
};
const Component::Known<PrizePopupPinata> popupKnown;

// A pinata that has burst, and what he had before: the balance tells what was in it when the casino's answer doesn't
// reach him.
struct BurstPinata {
  std::vector<ExchangeRate> before = field("before");
  long long since = field("since");  // in milliseconds, as servers count

  std::vector<ExchangeRate> Held(const MetaMoneyBalanceData& now) const {
    auto old = Default<MetaMoneyBalanceData>();
    old.metaMoneyBalance = before;
    return Gains(old, now);
  }
  // For half a minute the casino may still be about to open it, although its answer got lost. For three minutes what it
  // held may be on its way to the balance; what comes in later is something else.
  bool MayStillOpen() const { return ServerNow().ToUnixMs() - since < 30 * 1000; }
  bool MayStillPay() const { return ServerNow().ToUnixMs() - since < 3 * 60 * 1000; }

  Json Write() const {
    Json list = Json::List();
    for (const ExchangeRate& one : before)
      list.Add(Json::Object({{"balance", one.amount}, {"type", NameOf(one.moneyType)}}));
    return Json::Object({{"before", list}, {"since", since}});
  }
};

// The tab: a pinata, or how long it takes until there is another. "finger": shows that it wants taps; "burst":
// particles; "dial": beside the timer.
class PinataPage : public SubPageWithTab {
 public:
  void OnStart() override {
    pinata->Host()->SetActive(false);
    pinata->PinataClicked.Subscribe(this, &PinataPage::OnClickPinata);
    pinata->PinataExploded.Subscribe(this, &PinataPage::OnExplosionPinata);
    prizePopup->PinataFinished.Subscribe(this, &PinataPage::AskStatus);
    timer->InitTimer(5);
    timer->TimerCompleted.Subscribe(this, &PinataPage::OnTimerEnd);
    SetActive(timerPanel, false);
    SetActive(finger, false);
    GetModel<PlayerBalanceModel>()->ModelUpdated.Subscribe(this, &PinataPage::LookUp);
    LookUp();
  }

  void Activate(const Param& param) override {
    SubPageWithTab::Activate(param);
    retryPause = 2;
    AskStatus();
  }

  void Deactivate() override {
    SubPageWithTab::Deactivate();
    status.LetGo();
    again.Kill();
    timer->KillTimer();
    pinata->TakeDown();
    prizePopup->Vanish();  // at his next visit it would look like another prize
  }

 private:
  void AskStatus() {
    again.Kill();
    if (!IsOpen()) return;
    status.Ask(SparkRequests::GetPinataDataPage(), [this](const ReqEvtArgs& answer) {
      if (auto data = ReadAnswer<PinataDataPage>(answer)) {
        TellUnheard(*data);
        ShowStatus(*data);
      } else {
        TellRefusal(answer);
      }
      RaiseOnLoadDataTab(this);
    });
  }

  void ShowStatus(const PinataDataPage& data) {
    // The one that he has just burst comes first: it doesn't hang there again before it is known whether it was opened.
    if (!IsOpen() || opening.IsUnderway() || (opening.IsUnknown() && data.Available)) return;
    if (!data.Available) pinata->TakeDown();
    else if (!pinata->Host()->IsActive()) pinata->Hang();
    SetActive(finger, data.Available);
    SetActive(timerPanel, !data.Available);
    if (data.Available) return;
    if (data.NextAvailableAt > ServerNowLocal()) {
      dial->Init(data.NextAvailableAt);
      dial->StartCountdown();
      return timer->SetDigitalTimer(data.NextAvailableAt);
    }
    // The casino doesn't know yet.
    retryPause = std::min(retryPause * 2, 120.0f);
    again = CallLater(this, retryPause, [this] { AskStatus(); }, TweenClock::Real);
  }
  void OnTimerEnd() {
    again = CallLater(this, 1, [this] { AskStatus(); }, TweenClock::Real);
  }

  void OnClickPinata(Vec2 place) {
    SetActive(finger, false);
    crumbs->Host()->SetWorldPosition(place);
    crumbs->Play();
    const auto& options = PinataDebugOptions::Instance();
    if (auto* vibration = GetController<VibrationManager>())
      vibration->PlayVibration(options.Amplitude, options.Frequency);
    Analytic::Send(
        {"mq_sparks_click_pinata", {{{"CurrentAmountClick", pinata->Left()}, {"AllAmount", pinata->Hits()}}}});
  }

  void OnExplosionPinata() {
    pinata->Burst([this] { burst->Play(); },
                  [this] {
                    Analytic::Send({"mq_sparks_break_pinata"});
                    Open();
                  });
  }

  static const std::optional<MetaMoneyBalanceData>& MetaMoney() {
    return GetModel<PlayerBalanceModel>()->PlayerBalance.MetaMoneyBalanceData;
  }

  // It is opened once. If the answer gets lost, the page's data tell whether it was opened,
  // and the balance what it held.
  void Open() {
    if (opening.MustWait()) return;
    const BurstPinata burst{MetaMoney() ? MetaMoney()->metaMoneyBalance : std::vector<ExchangeRate>(),
                            ServerNow().ToUnixMs()};
    unheard.Keep(burst);
    auto found = [this](const ReqEvtArgs& answer) {
      auto data = ReadAnswer<PinataDataPage>(answer);
      if (!data || TellUnheard(*data)) return;
      if (data->Available) ShowPopup(PopupData::Universal, "SparksTabPinata", "PinataNotOpened", {"Continue"});
      ShowStatus(*data);
    };
    auto isDone = [](const ReqEvtArgs& answer) -> std::optional<bool> {
      auto data = ReadAnswer<PinataDataPage>(answer);
      return data ? std::optional(!data->Available) : std::nullopt;
    };
    auto answered = [this, burst](const ReqEvtArgs& answer) {
      auto data = ReadAnswer<PinataPrizeData>(answer);
      if (data && !data->Balance.Amount.empty()) {
        return unheard.Tell(burst, [&] { Tell(data->Balance.Amount.front()); });
      }
      unheard.Forget(burst);
      TellRefusal(answer);
      AskStatus();
    };
    opening.Send(SparkRequests::GetPinataData(), answered, Quietly(SparkRequests::GetPinataDataPage()), found,
                 Patiently(isDone));
  }

  void Tell(const AmountType& won) {
    if (IsOpen()) return prizePopup->ShowPopup(won);
    if (IPopup* popup = ShowPopup(PopupData::Universal, "SparksTabPinata", "PinataInside", {"Continue"}))
      popup->UpdateMainText(TextOf(won));
  }

  // Whenever his balance has come.
  void LookUp() {
    if (IsDemo() || !MetaMoney() || IsOpening() || lookUp.IsUnderway()) return;
    auto isDue = [](const BurstPinata& burst) { return !burst.MayStillPay() || !burst.Held(*MetaMoney()).empty(); };
    if (std::ranges::none_of(unheard.Left(), isDue)) return;
    lookUp.Ask(Quietly(SparkRequests::GetPinataDataPage()), [this](const ReqEvtArgs& answer) {
      if (auto data = ReadAnswer<PinataDataPage>(answer)) TellUnheard(*data);
    });
  }

  bool IsOpening() const { return opening.IsUnderway() || opening.IsUnknown(); }

  // Tells what pinatas held that have burst without an answer, and whether there was one. One that still hangs there
  // was never opened, and is forgotten.
  // Nor is any other before he has a balance that came since: the phone may have slept.
  bool TellUnheard(const PinataDataPage& now, bool isBalanceNew = false) {
    if (!MetaMoney() || IsOpening()) return false;
    bool isTold = false, isDue = false;
    for (const BurstPinata& burst : unheard.Left()) {
      auto held = burst.Held(*MetaMoney());
      if (now.Available ? burst.MayStillOpen() : held.empty() && burst.MayStillPay()) continue;
      if (!now.Available && held.empty() && !isBalanceNew) {
        isDue = true;
        continue;
      }
      unheard.Tell(burst, [&] {
        if (!now.Available && !held.empty() && !std::exchange(isTold, true))
          Tell({held.front().amount, held.front().moneyType});
      });
    }
    if (isDue)
      balance.Ask(Quietly(AccountRequests::GetProfile()), [this, now](const ReqEvtArgs& answer) {
        if (answer.IsSuccessResponse()) TellUnheard(now, true);
      });
    return isTold;
  }

  Ref<PinataObject> pinata = field("pinata");
  Ref<CanvasGroup> finger = field("finger"), timerPanel = field("timerPanel");
  Ref<DigitalTimerAnimation> timer = field("timer");
  Ref<BasicCountdownTimer> dial = field("dial");
  Ref<Particles> crumbs = field("crumbs"), burst = field("burst");
  Ref<PrizePopupPinata> prizePopup = field("prizePopupPinata");
  Question status{this}, lookUp{this}, balance{this};
  PatientOrder opening{this, {"balance"}};
  Unheard<BurstPinata> unheard{"PinataUnheard"};
  Tween again;
  float retryPause = 2;  // seconds before the same question
};
const Component::Known<PinataPage> pageKnown;

// The lobby's tile of the sparks: counts down to the next raffle.
class PinataLobbyItem : public LinkPanel {
 public:
  void Initialize(const LobbyGamePanelData& data, int index) override {
    LinkPanel::Initialize(data, index);
    Host()->SetActive(!SparkRequests::raffle.Here().empty());
    timer->InitTimer(1);
    timer->TimerCompleted.Subscribe(this, &PinataLobbyItem::Hide);
    if (auto* navigator = GetController<IPageNavigator>())
      navigator->PageChanged.Subscribe(this, &PinataLobbyItem::OnPageChanged);
    Hide();
    Ask();
  }

 private:
  void OnPageChanged(IPage* page) {
    if (page->PageIdentifier() == PageId::GameSelector) return Ask();
    question.LetGo();
    timer->KillTimer();
  }
  void Ask() {
    if (IsDemo()) return Hide();
    Request request = Quietly(SparkRequests::GetPinataLobbyData());
    question.Ask(request, [this](const ReqEvtArgs& answer) {
      auto data = ReadAnswer<SparkLobbyData>(answer);
      if (!data || !data->HaveDraw) return Hide();
      SetActive(timerParts, true);
      timer->SetDigitalTimer(data->TimeToDraw);
    });
  }
  void Hide() { SetActive(timerParts, false); }

  Ref<DigitalTimerAnimation> timer = field("timer");
  Ref<CanvasGroup> timerParts = field("timerParts");
  Question question{this};
};
const Component::Known<PinataLobbyItem> tileKnown;

}  // namespace
}  // namespace features::sparks
