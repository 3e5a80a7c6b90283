#include "games/parvessin/Output.h"

namespace games::parvessin {

// A horizontal line has a code among the symbols and another one in the records of the rounds.
ChipType ChipOf(int code) {
  if (code == 43) return ChipType::HLine;
  for (const auto& [type, name] : NamesOf(ChipType{}))
    if (static_cast<int>(type) == code) return type;
  throw std::runtime_error("Parvessin has no symbol " + std::to_string(code));
}

ChipType PowerUpOf(int code) {
  for (ChipType one : {ChipType::Bomb, ChipType::VLine, ChipType::HLine, ChipType::MagicBall})
    if (static_cast<int>(one) == code) return one;
  return ChipType::None;
}

ParvessinMatch::ParvessinMatch() {
  Json appeared = raw("boosts__appeared");
  for (const auto& [place, code] : appeared.Entries())
    if (ChipType made = PowerUpOf(ReadValue<int>(code)); made != ChipType::None)
      AddedBoosts[CellAt(std::stoi(place))] = made;
}

ParvessinCascadeRound::ParvessinCascadeRound() {
  Json boosted = raw("coords__boosted_coords");
  for (const auto& [place, cleared] : boosted.Entries())
    BoostedPositions[CellAt(std::stoi(place))] = ReadValue<std::vector<int>>(cleared);
}

Kinds PlayParvessinOutputParam::GetFieldFromData() const {
  const int places = static_cast<int>(InitialWindow.size());
  if (places == 0 || places % columns != 0) throw std::runtime_error("a board of Parvessin has whole rows");
  Kinds kinds{columns, places / columns};
  for (int place = 0; place < places; ++place) kinds.Set(CellAt(place), ChipOf(InitialWindow[place]));
  return kinds;
}

ParvessinWinType PlayParvessinOutputParam::WinType(double threshold) const {
  using enum ParvessinWinType;
  if (CumulWin == 0) return Lose;
  if (!InitialWindow.empty() && !CascadesSequence.empty()) return Bonus;
  return BaseBet > 0 && CumulWin / BaseBet < threshold ? CreditsLow : CreditsHigh;
}

}  // namespace games::parvessin
