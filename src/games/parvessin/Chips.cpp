#include "games/parvessin/Chips.h"

#include <cmath>

#include "engine/base/Lists.h"

namespace games::parvessin {
namespace {

using enum ChipType;

Cell Step(Cell at, bool isHorizontal, int by = 1) {
  return isHorizontal ? Cell{at.i + by, at.j} : Cell{at.i, at.j + by};
}

// From where it begins: a run is found once.
void FindRuns(const Kinds& kinds, bool isHorizontal, std::vector<MatchInfo>& runs) {
  for (int line = 0; line < (isHorizontal ? kinds.rows : kinds.columns); ++line)
    for (Cell at = isHorizontal ? Cell{0, line} : Cell{line, 0}; kinds.IsPositionValid(at);) {
      MatchInfo run{{at}, isHorizontal, kinds[at]};
      for (at = Step(at, isHorizontal); kinds.IsPositionValid(at) && kinds[at] == run.chipType;
           at = Step(at, isHorizontal))
        run.positions.push_back(at);
      if (run.positions.size() >= 3 && IsBasicChip(run.chipType)) runs.push_back(std::move(run));
    }
}

bool HasThree(const Kinds& kinds, Cell at) {
  for (bool isHorizontal : {true, false})
    for (int back = 0; back < 3; ++back) {
      Cell first = Step(at, isHorizontal, -back), second = Step(first, isHorizontal),
           third = Step(second, isHorizontal);
      if (IsBasicChip(kinds[first]) && kinds[second] == kinds[first] && kinds[third] == kinds[first]) return true;
    }
  return false;
}

}  // namespace

std::vector<Cell> Kinds::Cells() const {
  std::vector<Cell> cells;
  for (int i = 0; i < columns; ++i)
    for (int j = 0; j < rows; ++j) cells.push_back({i, j});
  return cells;
}

Matches CheckForMatches(const Kinds& kinds, std::pair<Cell, Cell> swiped) {
  Matches found;
  FindRuns(kinds, true, found.runs);
  FindRuns(kinds, false, found.runs);
  for (const MatchInfo& run : found.runs) found.toRemove.insert(run.positions.begin(), run.positions.end());

  // The rarest shape first: five in a line, then two runs that cross, then four.
  std::set<const MatchInfo*> done;
  for (const MatchInfo& run : found.runs)
    if (run.positions.size() >= 5) {
      found.powerUps[run.positions[run.positions.size() / 2]] = MagicBall;
      done.insert(&run);
    }
  for (const MatchInfo& one : found.runs) {
    if (done.contains(&one)) continue;
    for (const MatchInfo* other = &one + 1; other != found.runs.data() + found.runs.size(); ++other) {
      auto shared = std::ranges::find_if(one.positions, [&](Cell at) { return Contains(other->positions, at); });
      if (done.contains(other) || shared == one.positions.end() || found.powerUps.contains(*shared)) continue;
      found.powerUps[*shared] = Bomb;
      done.insert({&one, other});
    }
  }
  for (const MatchInfo& run : found.runs) {
    if (done.contains(&run) || run.positions.size() != 4) continue;
    Cell at = Contains(run.positions, swiped.first)    ? swiped.first
              : Contains(run.positions, swiped.second) ? swiped.second
                                                       : run.positions[1];
    found.powerUps[at] = run.isHorizontal ? VLine : HLine;
  }
  return found;
}

std::vector<PossibleMove> GetPossibleMoves(const Kinds& kinds) {
  std::vector<PossibleMove> moves;
  for (bool isHorizontal : {true, false})
    for (Cell at : kinds.Cells()) {
      Cell next = Step(at, isHorizontal);
      if (!kinds.IsPositionValid(next) || kinds[at] == None || kinds[next] == None) continue;
      Kinds swapped = kinds;
      swapped.Set(at, kinds[next]);
      swapped.Set(next, kinds[at]);
      if (HasThree(swapped, at) || HasThree(swapped, next)) moves.push_back({at, next});
    }
  return moves;
}

PowerUpEffects CalculatePowerUpEffects(const Kinds& kinds, int basic, Random& random) {
  PowerUpEffects effects;
  for (Cell at : kinds.Cells()) {
    ChipType type = kinds[at], wanted = type == MagicBall ? GetNewChipType(basic, random) : None;
    if (!IsBooster(type)) continue;
    effects.powerUps.push_back(at);
    effects.toRemove.insert(at);
    for (Cell other : kinds.Cells()) {
      bool hit = type == VLine   ? other.i == at.i
                 : type == HLine ? other.j == at.j
                 : type == Bomb  ? std::abs(other.i - at.i) <= 1 && std::abs(other.j - at.j) <= 1
                                 : kinds[other] == wanted;
      if (!hit || !IsBasicChip(kinds[other])) continue;
      effects.toRemove.insert(other);
      if (type == Bomb) effects.byBombs.insert(other);
      if (type == MagicBall) effects.byMagicBalls.insert(other);
    }
  }
  return effects;
}

ChipType GetNewChipType(int basic, Random& random) { return static_cast<ChipType>(1 + random.Next(basic)); }

Kinds GenerateField(Kinds kinds, int basic, Random& random) {
  do {
    std::ranges::fill(kinds.types, None);
    for (Cell at : kinds.Cells()) do
        kinds.Set(at, GetNewChipType(basic, random));
      while (kinds[at] == kinds[{at.i - 1, at.j}] || kinds[at] == kinds[{at.i, at.j - 1}]);
  } while (GetPossibleMoves(kinds).empty());
  return kinds;
}

}  // namespace games::parvessin
