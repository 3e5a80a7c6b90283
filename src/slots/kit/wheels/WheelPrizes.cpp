#include "slots/kit/wheels/WheelPrizes.h"

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "slots/view/SlotView.h"

namespace slots {
namespace {
const Component::Known<WheelPrizes> known;

// "Money|" of "Money|250", "x" of "x3"; numbers of spins have none.
std::string KindOf(const std::string& prize) { return prize.substr(0, prize.find_first_of("0123456789")); }
}  // namespace

void WheelPrizes::OnCreate() {
  wheel = Get<shell::PrizeWheel>();
  wheel->Passed.Subscribe(this, &WheelPrizes::OnPassed);
  wheel->Landed.Subscribe(this, &WheelPrizes::OnLanded);
  if (!shown.empty()) Show(shown);
}

Object* WheelPrizes::Place(size_t sector) const {
  Object* one = wheel->Sector(static_cast<int>(sector));
  return one ? one->Child("Prize") : nullptr;
}

void WheelPrizes::Show(const std::string& wanted, Decimal atBet) {
  auto list = game->wheel.find(wanted);
  if (list == game->wheel.end()) return MQLogger::LogError("The wheel has no sectors called " + wanted);
  shown = wanted;
  Show(list->second, atBet);
}

void WheelPrizes::Show(const std::vector<std::string>& held, Decimal atBet) {
  found = -1;
  late.clear();
  auto* view = GetInParents<SlotView>();
  bet = atBet > 0 ? atBet : view ? view->PlayedBet() : 0;
  if (bet <= 0) bet = 1;  // nothing was played yet
  if (wheel->Count() != static_cast<int>(held.size())) {
    wheel->SetCount(static_cast<int>(held.size()));
    sectors.clear();
  }
  sectors.resize(held.size());
  for (size_t i = 0; i < held.size(); ++i) Write(i, held[i]);
}

void WheelPrizes::Write(size_t at, const std::string& prize) {
  Object* place = Place(at);
  if (!place) return;
  KillTweens(place);
  place->SetScale(1);
  Sector& sector = sectors[at];
  sector.prize = prize;
  PrizeLook look = prizes->prizes.LookOf(prizes->prizes.Read(prize, bet, PrizeUnit::Count), bet, PrizeUnit::Count);
  look.isBig &= tellsBig;
  std::string wanted = look.label == prizes->prizes.label ? label : look.label;
  if (!sector.label || std::exchange(sector.look, wanted) != wanted) {
    if (sector.label) sector.label->Host()->Destroy();
    sector.look = wanted;
    sector.label = Template(wanted).Build<PrizeLabel>(place);
  }
  if (sector.label) sector.label->Show(look);
}

Routine WheelPrizes::CoChange(std::string wanted) {
  for (size_t i = 0; i < sectors.size(); ++i)
    if (Object* place = Place(i)) ScaleTo(place, 0, changeTime).SetEase(Ease::InBack);
  co_await Seconds(changeTime);
  Show(wanted);
  for (size_t i = 0; i < sectors.size(); ++i)
    if (Object* place = Place(i)) {
      place->SetScale(0);
      ScaleTo(place, 1, changeTime).SetEase(Ease::OutBack);
    }
  co_await Seconds(changeTime);
}

int WheelPrizes::Find(const std::string& won, int named) {
  auto any = [this](auto fits) {
    std::vector<int> all;
    for (size_t i = 0; i < sectors.size(); ++i)
      if (fits(sectors[i].prize)) all.push_back(static_cast<int>(i));
    return Random::Shared().Pick(all, -1);
  };
  found = -1;
  if (won.empty()) return found;
  if (named >= 0 && static_cast<size_t>(named) < sectors.size()) found = named;
  if (found < 0) found = any([&](const std::string& prize) { return prize == won; });
  if (found < 0) MQLogger::LogError("No sector of the wheel holds " + won);
  if (found < 0) found = any([&](const std::string& prize) { return KindOf(prize) == KindOf(won); });
  if (found < 0) found = any([](const std::string&) { return true; });
  late.clear();
  passed = 0;
  if (found < 0 || sectors[found].prize == won) return found;
  if (Host()->IsShown()) late = won;
  else Write(static_cast<size_t>(found), won);
  return found;
}

// The prize is written on its sector once the wheel has made a whole turn:
// then it is so fast that nobody sees the change.
void WheelPrizes::OnPassed() {
  if (++passed >= wheel->Count()) WriteLate();
}

void WheelPrizes::WriteLate() {
  if (!late.empty()) Write(static_cast<size_t>(found), std::exchange(late, ""));
}

Vec2 WheelPrizes::PlaceOf(const std::string& prize) const {
  for (size_t i = 0; i < sectors.size(); ++i)
    if (Object* place = sectors[i].prize == prize ? Place(i) : nullptr) return place->WorldCenter();
  return Host()->WorldCenter();
}

// The winning sector grows, and is drawn above its neighbours.
void WheelPrizes::OnLanded() {
  WriteLate();
  Object* place = found < 0 ? nullptr : Place(static_cast<size_t>(found));
  if (!place) return;
  place->Parent()->SetAsLast();
  ScaleTo(place, lift, liftTime / 2).SetEase(Ease::InOutQuart).SetLoops(2, Loops::Yoyo);
}

void WheelPrizes::Beat(bool on) {
  Object* place = found < 0 ? nullptr : Place(static_cast<size_t>(found));
  if (!place) return;
  KillTweens(place);
  place->SetScale(1);
  if (on) ScaleTo(place, 1 + (lift - 1) / 2, liftTime / 2).SetEase(Ease::InOutSine).SetLoops(-1, Loops::Yoyo);
}

}  // namespace slots
