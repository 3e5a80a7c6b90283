#include "slots/kit/prizes/PrizeBanner.h"

#include "core/ControllersManager.h"
#include "engine/base/Format.h"
#include "engine/base/Lists.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/scene/Template.h"
#include "play/panel/BetView.h"
#include "services/audio/AudioManager.h"
#include "services/text/MoneyText.h"
#include "services/text/NumberFormatHelper.h"
#include "slots/config/SlotLook.h"
#include "slots/kit/round/SkippablePause.h"
#include "slots/kit/round/Toast.h"
#include "slots/popups/SlotGamePopup.h"
#include "slots/popups/WinWords.h"
#include "slots/view/SlotView.h"

namespace slots {
namespace {

const Component::Known<PrizeBanner> banner;

// If the big-win popup names the prize, there is no banner. For this time the player still sees what has won it.
constexpr float beforeBigWin = 0.6f;

PrizeBanner* BannerOf(const SlotView* view) { return view ? view->GetBelow<PrizeBanner>() : nullptr; }

// A text on the big-win popup with the names of the prizes that are part of its sum, or whose it is if not his own.
class PrizeNames : public Component {
 public:
  void OnCreate() override {
    Host()->SetActive(false);
    if (auto* bigWin = GetInParents<IActivatable>()) bigWin->ActiveStateChanged.Subscribe(this, &PrizeNames::OnBigWin);
  }

 private:
  void OnBigWin(bool isOpen) {
    auto* view = GetInParents<SlotView>();
    std::vector<std::string> said = isOpen && view ? view->Won().TakeNames() : std::vector<std::string>();
    const std::string whose = isOpen && view && view->Panel() ? view->Panel()->WhoseWin() : "";
    if (!whose.empty()) said = {whose};
    Host()->SetActive(!said.empty());
    if (!said.empty()) NeedBelow<Text>()->SetText(Join(said, " + "));
    if (ornament) ornament->SetActive(said.empty());
  }
  Ref<Object> ornament = field("ornament");  // what the names would half cover
};
const Component::Known<PrizeNames> names;

}  // namespace

void PrizeBanner::OnCreate() {
  const SlotLook& look = SlotLook::Of(id);
  plate->SetGradient(look.Tone(0.62f), look.Tone(0.24f));
  for (Image* light : lights) {
    float alpha = light->GetAlpha();
    light->SetColor(look.Tone(1));
    light->SetAlpha(alpha);
  }
}

Routine PrizeBanner::CoSay(std::string why, std::string what, Decimal worth, std::string pays, std::string jackpot) {
  auto* view = NeedInParents<SlotView>();
  for (auto [text, says] : {std::pair(cause, why), std::pair(name, what), std::pair(amount, pays)}) {
    text->SetText(says);
    text->Host()->SetActive(!says.empty());
  }
  ShowPicture(jackpot);
  for (Particles* one : GetAllBelow<Particles>())
    if (one != fireworks || view->Won().IsGreat(worth)) one->Play();
  const float grown = std::clamp(std::log10(std::max(InBets(worth, view->PlayedBet()), 1.0f)) / 3, 0.0f, 1.0f);
  Host()->SetScale(std::lerp(0.66f, 0.97f, grown));
  shade->SetAlpha(std::lerp(0.2f, 0.85f, grown));
  Need<Toast>()->Say();
  if (auto* audio = GetController<AudioManager>()) audio->PlaySound(sound);
  SkippablePause reader(std::lerp(shortest, pays.empty() ? named : longest, grown));
  do co_await NextFrame();
  while (!reader.IsDone());
  fireworks->Stop();
  if (Need<CanvasGroup>()->GetAlpha() > 0) Need<TweenAnimation>()->Play("hide");  // the game may have closed meanwhile
}

Routine PrizeBanner::CoSayJackpot(std::string prize, Decimal pays, int count, const char* usual) {
  auto* view = NeedInParents<SlotView>();
  const Decimal ours = game->prizes.Worth(prize, view->PlayedBet()) * count;
  const Decimal worth = pays > 0 ? pays : ours;
  const std::string what = count > 1 ? std::to_string(count) + " × " + prize : prize;
  // A prize that is only a small part of the big win isn't named on its popup,
  // as the whole sum would seem to come from it.
  if (pays <= 0 || pays * 20 >= view->Won().Coming()) view->Won().Name(what, pays);
  if (view->Won().IsLeftToBigWin(pays)) co_return co_await Seconds(beforeBigWin);
  co_await CoSay(CauseOf(prize, usual, worth), what, worth, pays > 0 ? services::MoneyText(pays) : "", prize);
}

Routine PrizeBanner::CoTellFirst(Ref<SlotGamePopup> box, Decimal sum, float seconds) {
  box->Tell(services::MoneyText(sum));
  SkippablePause reader(seconds);
  do co_await NextFrame();
  while (!reader.IsDone() && box->IsActive());
  if (box->IsActive()) box->Deactivate();
  while (box->IsActive()) co_await NextFrame();
}

void PrizeBanner::Hide() {
  fireworks->Stop();
  Need<Toast>()->Hide();
}

// The text that says what has brought the prize; "" for a small one.
std::string PrizeBanner::CauseOf(const std::string& prize, const char* usual, Decimal worth) const {
  const auto& boards = SlotLook::Of(id).popupTerms;
  auto own = boards.find(prize);
  if (own == boards.end() && !usual) own = boards.find(Host()->Name());
  if (own == boards.end() && !usual && !NeedInParents<SlotView>()->IsBigWin(worth)) return "";
  const std::string term = own != boards.end() ? own->second : usual ? usual : "Slot_JackpotYours";
  return Format(Term(WinWord(GetInParents<SlotView>(), term)), prize);
}

// Shows the symbol that holds the prize, as it looks on the reels. If there is none, the label of the prize.
void PrizeBanner::ShowPicture(const std::string& prize) {
  if (label) label->Host()->Destroy();
  label = nullptr;
  std::string shown;
  if (IsJackpot(prize)) {
    PrizeLook look = game->prizes.LookOf(prize, 0);
    for (const SlotIcon& symbol : NeedInParents<SlotView>()->Config()->icons)
      if (const std::string& own = game->prizes.IconOf(symbol, prize)->Icon; own != symbol.Icon) shown = own;
    if (shown.empty()) shown = look.picture;
    else if (look.picture.empty() && (label = Template(look.label).Build<PrizeLabel>(picture->Host())))
      label->Show(look);
  }
  picture->SetPictureName(shown);
  picture->Host()->Parent()->SetActive(!shown.empty());
}

Routine SayPrize(const Component* of, const std::string& prize, Decimal pays, int count, const char* cause) {
  PrizeBanner* banner = BannerOf(of->GetInParents<SlotView>());
  std::string name = Upper(prize);
  return banner && (cause || banner->IsJackpot(name)) ? banner->CoSayJackpot(name, pays, count, cause) : Routine();
}

Routine SayWin(const Component* of, Decimal pays, const char* term) {
  PrizeBanner* banner = BannerOf(of->GetInParents<SlotView>());
  const std::string_view word = WinWord(of->GetInParents<SlotView>(), term);
  return banner && pays > 0 ? banner->CoSay(Term(word), services::MoneyText(pays), pays) : Routine();
}

Routine SaySmallWin(const Component* of, Decimal pays, const char* term) {
  auto* view = of->NeedInParents<SlotView>();
  const bool isBig = view->IsBigWin(pays);
  if (isBig && term) view->Won().Name(Term(term), pays);
  return isBig ? Routine() : SayWin(of, pays, term ? term : "Slot_YouHaveWon");
}

Routine TellFirst(const Component* of, SlotGamePopup* box, Decimal sum, float seconds) {
  PrizeBanner* banner = BannerOf(of->GetInParents<SlotView>());
  return banner ? banner->CoTellFirst(box, sum, seconds) : Routine();
}

}  // namespace slots
