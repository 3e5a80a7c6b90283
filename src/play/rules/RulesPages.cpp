/*
 * Carries the bet between the game, the counters and the win fields of the rules. RulesPages
 * passes calls on to the presenter, which owns the model and listens to the counters below it. A
 * click in one counter comes back as an event, steps the model, and if that worked BetChanged goes
 * out and all counters are refreshed. Init has to come first, because it creates the model.
 */
#include "play/rules/RulesPages.h"

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "play/panel/BetView.h"
#include "services/text/MoneyText.h"

namespace play {
namespace {
const Component::Known<RulesBetCounter> counter;
const Component::Known<RulesBetPagePresenter> presenter;
const Component::Known<RulesPages> pages;
const Component::Known<RulesBetSetter> setter;
}  // namespace

void RulesBetCounter::OnCreate() {
  if (nextButton) nextButton->Clicked.Subscribe(this, &RulesBetCounter::OnNext);
  if (prevButton) prevButton->Clicked.Subscribe(this, &RulesBetCounter::OnPrev);
}

void RulesBetCounter::ChangeBet(Decimal bet) {
  if (counter) counter->SetText(MoneyText(bet));
}

void RulesBetCounter::EnablePrevButton(bool isActive) {
  if (prevButton) prevButton->SetInteractable(isActive);
}

void RulesBetCounter::EnableNextButton(bool isActive) {
  if (nextButton) nextButton->SetInteractable(isActive);
}

void RulesBetPagePresenter::Init(GameName name, Decimal defaultBet, const std::vector<Bet>& bets) {
  // The model steps by position, so the order of this list decides which bet is next and which is
  // previous.
  model.emplace(name, defaultBet, ByAmount(bets));
  // Lets go of the counters of an earlier Init, which would otherwise stand in the list twice.
  Deactivate();
  for (RulesBetCounter* one : GetAllBelow<RulesBetCounter>()) {
    counters.push_back(one);
    one->BetIncreased.Subscribe(this, &RulesBetPagePresenter::IncreaseBet);
    one->BetDecreased.Subscribe(this, &RulesBetPagePresenter::DecreaseBet);
  }
  ShowCounters();
  // The model is already filled here, so listeners can read wins from it; they hear this before
  // the first BetChanged.
  InitPaytable.Raise();
  BetChanged.Raise(model->Bet());
}

void RulesBetPagePresenter::Deactivate() {
  for (const auto& one : counters) {
    if (!one) continue;
    one->BetIncreased.Drop(this);
    one->BetDecreased.Drop(this);
  }
  counters.clear();
}

void RulesBetPagePresenter::ChangeBet(Decimal newBet) {
  // Before Init there is no model, and the call is ignored.
  if (model) Tell(model->ChangeBet(newBet));
}
// Needs no check of the model: the counters are subscribed in Init, after the model was created.
void RulesBetPagePresenter::IncreaseBet() { Tell(model->IncreaseBet()); }
void RulesBetPagePresenter::DecreaseBet() { Tell(model->DecreaseBet()); }

void RulesBetPagePresenter::Tell(bool changed) {
  if (!changed) return;
  BetChanged.Raise(model->Bet());
  ShowCounters();
}

void RulesBetPagePresenter::ShowCounters() {
  for (const auto& one : counters) {
    if (!one) continue;
    one->ChangeBet(model->Bet());
    // At the first of three bets next is on and previous is off; with a single bet both are off.
    one->EnableNextButton(model->HasNextBet());
    one->EnablePrevButton(model->HasPrevBet());
  }
}

void RulesPages::Init(GameName name, const std::vector<Bet>& bets, Decimal defaultBet) {
  if (rulesBetPagePresenter) rulesBetPagePresenter->Init(name, defaultBet, bets);
}

void RulesPages::ChangeBet(Decimal newBet) {
  if (rulesBetPagePresenter) rulesBetPagePresenter->ChangeBet(newBet);
}

void RulesPages::Deactivate() {
  if (rulesBetPagePresenter) rulesBetPagePresenter->Deactivate();
}

void RulesBetSetter::OnCreate() {
  for (const auto& button : rulesPageButtons)
    if (button) button->Clicked.Subscribe(this, &RulesBetSetter::OnClick);
}

void RulesBetSetter::OnClick() {
  if (auto* panel = Get<BetView>()) panel->AnnounceBet();
}

}  // namespace play
