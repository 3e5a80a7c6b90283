#include "features/promo/codes/PromoSubPage.h"

#include "api/Asking.h"
#include "api/requests/AccountRequests.h"
#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/RemoteConfig.h"
#include "core/names/RemoteConfigParam.h"
#include "core/time/ServerClock.h"
#include "engine/data/Localization.h"
#include "engine/device/Clipboard.h"
#include "engine/ui/Action.h"
#include "engine/ui/UIExtensions.h"
#include "features/promo/CampaignRequests.h"
#include "services/popups/ShowPopup.h"
#include "shell/network/TellRefusal.h"
#include "shell/prizes/GeneralPrizeConfig.h"
#include "shell/widgets/ButtonStates.h"

namespace features::promo {
namespace {

// The secret wheel among what codes can bring: the casino may not have one.
class PromoPrizeCarouselPage : public Component {
 public:
  void OnStart() override {
    if (auto* remote = GetController<RemoteConfig>())
      remote->RemoteValuesReceived.Subscribe(this, &PromoPrizeCarouselPage::Show);
    Show();
  }

 private:
  void Show() { Host()->SetActive(Remote<bool>(RemoteConfigParam::SecretWheelEnable)); }
};

const Component::Known<PromoPrizeCarouselPage> possible;
const Component::Known<PromoPrizeItem> itemKnown;
const Component::Known<PromoSubPage> known;
const Action::Known paste("Paste", &PromoSubPage::Paste), apply("Apply", &PromoSubPage::Apply),
    take("TakePrizes", &PromoSubPage::TakePrizes);

constexpr float noteTime = 6;
constexpr int historySize = 20;

const GeneralPrizeConfig& Looks() {
  static const auto looks = LoadAsset<GeneralPrizeConfig>("config/Prizes");
  return *looks;
}

const char* TermOf(const std::string& error) {
  if (error == "already_activated") return "Feature_Promocodes_error_Activated";
  return error == "not_found" ? "Feature_Promocodes_error_NotExist" : "Feature_Promocodes_error_NotVald";
}

// What he has copied may be anything, also a password: only what is written as codes are leaves his phone.
bool LooksLikeCode(const std::string& text) {
  return text.size() >= 3 && text.size() <= 20 &&
         std::ranges::all_of(text, [](char c) { return (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '-'; });
}

}  // namespace

void PromoPrizeItem::Set(const PromoPrize& prize) {
  image->SetPictureName(Looks().GetSprite(prize.PrizeType));
  title->SetTerm(prize.Amount > 1 ? Looks().GetLabelLot(prize.PrizeType) : Looks().GetLabel(prize.PrizeType));
  amount->SetText(GetAmountPrize(prize.PrizeType, prize.Amount));
  badge->SetActive(prize.Amount > 1 || prize.PrizeType == TypePrize::Money);
}

void PromoSubPage::OnWritten() {
  ShowReady(applyButton, Term("PromoCodeApply"), Trim(code->Value()).empty() ? Term("PromoCodeMissing") : "");
}

void PromoSubPage::OnStart() {
  order.waits = {applyButton};
  code->Changed.Subscribe(this, &PromoSubPage::OnWritten);
  IPlayer::Changed.Subscribe(this, &PromoSubPage::Forget);
  IPlayer::Current->DemoUpdated.Subscribe(this, [this](bool) { OnPlayer(); });
  ShowEntry();
  OnPlayer();
}

void PromoSubPage::Forget() {
  code->ResetField();
  ShowEntry();
}

void PromoSubPage::ShowEntry() {
  OnWritten();
  SetActiveWithInteractable(entry, true);
  SetActiveWithInteractable(won, false);
}

void PromoSubPage::Activate(const Param& param) {
  SubPageWithTab::Activate(param);
  RaiseOnLoadDataTab(this);
}

void PromoSubPage::Deactivate() {
  SubPageWithTab::Deactivate();
  shadowCheck.LetGo();
  if (canvas) Forget();
}

// ---- a code

void PromoSubPage::Paste() { code->Field()->SetText(Trim(ReadClipboard())); }

void PromoSubPage::ShadowCheckClipboard() {
  std::string text = Trim(ReadClipboard());
  if (!LooksLikeCode(text)) return;
  Request request = Quietly(CampaignRequests::PostCheckClipBoard(text));
  shadowCheck.Ask(request, [this, text](const ReqEvtArgs& answer) {
    bool isValid = answer.IsSuccessResponse() && answer.parsedContent["isValid"].Bool();
    if (isValid && code->Value().empty()) code->Field()->SetText(text);
  });
}

void PromoSubPage::Apply() {
  std::string text = Trim(code->Value());
  if (text.empty() || order.IsUnderway()) return;
  // A minute of tolerance: the clocks may differ a little.
  DateTime since = ServerNow().AddSeconds(-60);
  unheard.Keep(Json::Object({{"code", text}, {"since", since.ToUnixMs()}}));
  order.Send(
      CampaignRequests::PostApplyPromo(text),
      [this](const ReqEvtArgs& answer) {
        unheard.End();
        std::string error = answer.IsSuccessResponse() ? "" : answer.parsedContent["error"].Text();
        if (!error.empty()) return ShowWhy(error);
        if (auto said = ReadAnswer<PromoCodeAnswer>(answer)) SetAnswerPromo(*said);
        else TellRefusal(answer);
      },
      CampaignRequests::PostHistoryPromo(0, historySize),
      [=, this](const ReqEvtArgs& history) {
        unheard.End();
        OnLookedUp(text, since, history);
      });
  Analytic::Send({"mq_bonus_promocode_start", {{{"promocode", text}}}});
}

// His session or the client ended before anybody had answered.
void PromoSubPage::OnPlayer() {
  auto tried = unheard.Take();
  if (!tried) return;
  lookUp.Ask(Quietly(CampaignRequests::PostHistoryPromo(0, historySize)), [this, tried](const ReqEvtArgs& history) {
    OnLookedUp(tried->code, DateTime::FromUnixMs(tried->since), history);
  });
}

// The answer got lost, or doesn't say what it did: the player's history tells whether it was applied just now.
void PromoSubPage::OnLookedUp(const std::string& text, DateTime since, const ReqEvtArgs& history) {
  if (auto page = ReadAnswer<HistoryPromoItemData>(history))
    for (const UserPromoCode& one : page->HistoryPromoItems)
      if (SameIgnoringCase(one.Code, text) && one.Applied.ToUtc() >= since)
        return one.Bonuses.empty() ? ShowNewCampaignPopup(one.Code) : ShowPrizes(one.Bonuses);
  TellRefusal(history, "PromoCodeLost");
}

void PromoSubPage::ShowWhy(const std::string& error) {
  code->ResetField();
  code->ShowErrorText(TermOf(error));
  note.Kill();
  note = CallLater(this, noteTime, [this] { code->HideErrorText(); });
}

void PromoSubPage::SetAnswerPromo(const PromoCodeAnswer& answer) {
  if (answer.CampaignsData.IsObject())
    return ShowNewCampaignPopup(answer.UserPromocode ? answer.UserPromocode->Code : code->Value());
  ShowPrizes(answer.UserPromocode ? answer.UserPromocode->Bonuses : std::vector<PromoPrize>());
}

void PromoSubPage::ShowNewCampaignPopup(const std::string& text) {
  code->ResetField();
  auto open = WhileAlive(this, [this] { OnCampaignsTabClicked.Raise(); });
  auto* popup = ShowPopup(PopupData::Universal, "Promo_NewCampaignPopup_Title", "Promo_NewCampaignPopup_MainText",
                          {"Promo_NewCampaignPopup_Button", open});
  if (popup) popup->UpdateMainText(Format(Term("Promo_NewCampaignPopup_MainText"), text));
}

// ---- what it gave

// He has left the tab.
void PromoSubPage::TellPrizes(const std::vector<PromoPrize>& given) const {
  std::string text;
  for (const PromoPrize& one : given)
    text += (text.empty() ? "" : "\n") + Term(Looks().GetLabelLot(one.PrizeType)) + ": " +
            GetAmountPrize(one.PrizeType, one.Amount);
  if (auto* popup = ShowPopup(PopupData::Universal, "PromoCodeWon", "", {"PromoCodeTake"})) popup->UpdateMainText(text);
}

// The casino has credited them already.
void PromoSubPage::ShowPrizes(const std::vector<PromoPrize>& given) {
  code->ResetField();
  if (!IsOpen()) return TellPrizes(given);
  while (items.size() < given.size()) items.push_back(prize.Build<PromoPrizeItem>(prizes->Host()));
  for (size_t i = 0; i < items.size(); ++i) {
    items[i]->Host()->SetActive(i < given.size());
    if (i < given.size()) items[i]->Set(given[i]);
  }
  int count = static_cast<int>(given.size());
  prizes->SetColumns(count <= 4 ? std::max(count, 1) : count <= 6 ? 3 : count <= 8 ? 4 : 5);
  prizes->Host()->SetScale(count <= 3 ? 1 : count <= 6 ? 0.8f : 0.64f);
  SetActiveWithInteractable(entry, false);
  SetActiveWithInteractable(won, true);
  won->SetAlpha(0);
  FadeTo(won, 1, 0.5f);
}

// Leads on, unless another code stands in the field meanwhile, as from a link.
void PromoSubPage::TakePrizes() {
  ShowEntry();
  Ask(Quietly(AccountRequests::GetProfile()));  // the answer to a code may name a part of the balance only
  if (code->Value().empty()) OnClickGetPrize.Raise();
}

}  // namespace features::promo
