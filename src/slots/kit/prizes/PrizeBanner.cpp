#include "slots/kit/prizes/PrizeBanner.h"

#include "core/ControllersManager.h"
#include "engine/base/Format.h"
#include "engine/base/Lists.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/scene/Template.h"
#include "engine/ui/Particles.h"
#include "services/audio/AudioManager.h"
#include "services/text/MoneyText.h"
#include "slots/config/SlotLook.h"
#include "slots/kit/round/Impatience.h"
#include "slots/kit/round/Saying.h"
#include "slots/view/SlotView.h"

namespace slots {
namespace {

const Component::Known<PrizeBanner> banner;

PrizeBanner* BannerOf(const SlotView* view) { return view ? view->GetBelow<PrizeBanner>() : nullptr; }

// On a feast: the prizes that were said before it.
class PrizeNames : public Component {
 public:
  void OnCreate() override {
    Host()->SetActive(false);
    if (auto* feast = GetInParents<IActivatable>()) feast->ActiveStateChanged.Subscribe(this, &PrizeNames::OnFeast);
  }

 private:
  void OnFeast(bool isOpen) {
    PrizeBanner* of = BannerOf(GetInParents<SlotView>());
    if (!of) return;
    Host()->SetActive(isOpen && !of->Said().empty());
    if (Host()->IsActive()) GetBelow<Text>()->SetText(Join(of->Said(), " + "));
    if (!isOpen) of->Forget();
  }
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
  if (auto* view = GetInParents<SlotView>()) view->OnTakeResult.Subscribe(this, &PrizeBanner::Forget);
}

Routine PrizeBanner::CoSay(std::string why, std::string what, std::string worth, std::string jackpot) {
  cause->SetText(why);
  name->SetText(what);
  amount->SetText(worth);
  amount->Host()->SetActive(!worth.empty());
  ShowPicture(jackpot);
  for (Particles* one : GetAllBelow<Particles>()) one->Play();
  Get<Saying>()->Say();
  if (auto* audio = GetController<AudioManager>()) audio->PlaySound(sound);
  Impatience reader(seconds);
  do co_await NextFrame();
  while (!reader.IsDone());
  if (!reader.IsOver()) Hide();
}

Routine PrizeBanner::CoSayJackpot(std::string prize, Decimal pays, int count, const char* usual) {
  AddUnique(said, prize);
  return CoSay(CauseOf(prize, usual), count > 1 ? std::to_string(count) + " × " + prize : prize,
               pays > 0 ? services::MoneyText(pays) : "", prize);
}

void PrizeBanner::Hide() { Get<Saying>()->Hide(); }

std::string PrizeBanner::CauseOf(const std::string& prize, const char* usual) const {
  const auto& boards = SlotLook::Of(id).boards;
  auto own = boards.find(prize);
  if (own == boards.end() && !usual) own = boards.find(Host()->Name());
  return Format(Term(own != boards.end() ? own->second : usual ? usual : "Slot_JackpotYours"), prize);
}

// The symbol that holds it as it looks on the reels, or else its label.
void PrizeBanner::ShowPicture(const std::string& prize) {
  if (label) label->Host()->Destroy();
  label = nullptr;
  std::string shown;
  if (IsJackpot(prize)) {
    PrizeLook look = game->prizes.LookOf(prize, 0);
    for (const SlotIcon& symbol : GetInParents<SlotView>()->Config()->icons)
      if (const std::string& own = game->prizes.IconOf(symbol, prize)->Icon; own != symbol.Icon) shown = own;
    if (shown.empty()) shown = look.picture;
    else if (look.picture.empty() && (label = Template(look.label).Build<PrizeLabel>(picture->Host()))) label->Show(look);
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
  return banner && pays > 0 ? banner->CoSay(Term(term), services::MoneyText(pays)) : Routine();
}

Routine SaySmallWin(const Component* of, Decimal pays) {
  return of->GetInParents<SlotView>()->IsBigWin(pays) ? Routine() : SayWin(of, pays);
}

}  // namespace slots
