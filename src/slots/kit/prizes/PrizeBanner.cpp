#include "slots/kit/prizes/PrizeBanner.h"

#include "core/ControllersManager.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "services/audio/AudioManager.h"
#include "services/text/NumberFormatHelper.h"
#include "slots/kit/round/Impatience.h"
#include "slots/kit/round/Saying.h"
#include "slots/view/SlotView.h"

namespace slots {
namespace {
const Component::Known<PrizeBanner> banner;
}

Routine PrizeBanner::CoSay(std::string words, std::string prize) {
  name->SetText(words);
  amount->SetText(prize);
  Get<Saying>()->Say();
  if (auto* audio = GetController<AudioManager>()) audio->PlaySound(sound);
  Impatience reader(seconds);
  do co_await NextFrame();
  while (!reader.IsDone());
  if (!reader.IsOver()) Hide();
}

void PrizeBanner::Hide() { Get<Saying>()->Hide(); }

static PrizeBanner* BannerOf(const SlotView* view) { return view ? view->GetBelow<PrizeBanner>() : nullptr; }

Routine SayPrize(const Component* of, const std::string& prize, Decimal pays, int count) {
  PrizeBanner* banner = BannerOf(of->GetInParents<SlotView>());
  std::string name = Upper(prize);
  if (!banner || !banner->Named().IsJackpot(name)) return {};
  if (pays <= 0) return banner->CoSay(Term("Slot_YouHaveWon"), name);
  return banner->CoSay(count > 1 ? std::to_string(count) + " x " + name : Format(Term("Slot_JackpotWon"), name),
                       services::AmountText(pays));
}

Routine SayWin(const Component* of, Decimal pays, const char* term) {
  auto* view = of->GetInParents<SlotView>();
  PrizeBanner* banner = BannerOf(view);
  return banner && pays > 0 ? banner->CoSay(Term(term), services::AmountText(pays)) : Routine();
}

Routine SaySmallWin(const Component* of, Decimal pays) {
  return of->GetInParents<SlotView>()->IsBigWin(pays) ? Routine() : SayWin(of, pays);
}

}  // namespace slots
