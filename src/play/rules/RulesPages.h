#pragma once
#include <optional>
#include <vector>

#include "engine/scene/Component.h"
#include "play/rules/RulesBetPageModel.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace play {

// Shows the bet of the rules, with two buttons that change it.
class RulesBetCounter : public Component {
 public:
  void OnCreate() override;
  void ChangeBet(Decimal bet);
  void EnablePrevButton(bool isActive);
  void EnableNextButton(bool isActive);

  Event<> BetIncreased;
  Event<> BetDecreased;

 private:
  void OnNext() { BetIncreased.Raise(); }
  void OnPrev() { BetDecreased.Raise(); }
  Ref<Button> nextButton = field("nextButton"), prevButton = field("prevButton");
  Ref<Text> counter = field("counter");
};

// Shows the same bet in all counters and wins of the rules.
class RulesBetPagePresenter : public Component {
 public:
  void Init(GameName name, Decimal defaultBet, const std::vector<Bet>& bets);
  void Deactivate();
  void ChangeBet(Decimal newBet);
  Decimal GetWinValue(int column, int row) const { return model ? model->GetWinValue(column, row) : 0; }
  const std::optional<RulesBetPageModel>& Model() const { return model; }

  Event<Decimal> BetChanged;
  Event<> InitPaytable;

 private:
  void IncreaseBet();
  void DecreaseBet();
  void Tell(bool changed);
  void ShowCounters();
  std::optional<RulesBetPageModel> model;
  std::vector<Ref<RulesBetCounter>> counters;
};

// A game's rules, on its root.
class RulesPages : public Component {
 public:
  virtual void Init(GameName name, const std::vector<Bet>& bets, Decimal defaultBet);
  void ChangeBet(Decimal newBet);
  void Deactivate();

 private:
  Ref<RulesBetPagePresenter> rulesBetPagePresenter = field("rulesBetPagePresenter");
};

// Opens the rules with the bet of the panel. Add it to the bet panel.
class RulesBetSetter : public Component {
 public:
  void OnCreate() override;

 private:
  void OnClick();
  std::vector<Ref<Button>> rulesPageButtons = field("rulesPageButtons");
};

}  // namespace play
