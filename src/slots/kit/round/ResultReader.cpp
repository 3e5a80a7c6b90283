#include "slots/kit/round/ResultReader.h"

#include "play/WaitingRounds.h"
#include "slots/kit/round/LineTable.h"
#include "slots/kit/round/LinesByCells.h"
#include "slots/kit/round/Multiplied.h"

namespace slots {
namespace {

// Adds this amount to all running sums in an answer.
Json WithMore(Json answer, Decimal more) {
  for (Json& one : answer.Items()) one = WithMore(std::move(one), more);
  for (auto& [key, value] : answer.Entries())
    if (!key.starts_with("cumul_win")) value = WithMore(std::move(value), more);
    else if (auto sum = ReadValue<Decimal>(value); sum > 0) value = sum + more;
  return answer;
}

// Whether this is the paid spin that has won free spins, and not one of these. If one of these wins more, others are
// left as well, so more are left than it has won.
bool IsPaidSpin(const LineOutput& result) { return result.AwardsFreeSpins() && result.Special->FsWin >= result.FsLeft; }

}  // namespace

ResultReader::ResultReader(std::shared_ptr<const Game> game, const LineTable* lines, bool nextMode, Ways ways)
    : game(std::move(game)), lines(lines), nextMode(nextMode), ways(std::move(ways)) {}

void ResultReader::Read(const PlayedSpin& spin) {
  const Decimal prize = spin.response->PlayPrize;
  before = spin.isFree ? std::optional(spin.wonBefore) : std::nullopt;
  bool isCounted = false;
  auto count = [&](const RunningTotal::Spin& sums) {
    isCounted = true;
    return total = running.Add(sums, before);
  };
  try {
    Json answer = Completed(spin);
    std::shared_ptr<LineOutput> now = ReadRecord(answer, spin);
    result = now;
    if (now->GoesOn && !spin.isResumed) before = spin.wonBefore;
    const bool hasSum = now->HasSum || now->CumulWin > 0 || prize > 0;
    const Decimal sumInAnswer = now->CumulWin;
    const RunningTotal::Spin sums = SumsOf(*now, prize);
    // The player may have played others on another device since the last result.
    const bool hasGap = before && spin.response->Output["hasGap"].Bool();
    if (hasGap && hasSum && sums.sum + running.LeftOut() < *before) {  // this is another round
      before = 0;
      running = {};
      running.Resume();
    }
    count(sums);
    if (spin.isResumed) Resume(sums, *now);
    if (spin.isOwn) Note({now->FsLeft, sumInAnswer, total, spin.isResumed ? known : Before(), running});
    if (hasGap) before = std::max<Decimal>(0, total - sums.own);  // with the spins that weren't seen here
    if (total != sumInAnswer) {  // the game's record is read again, as it may work out other sums from this one
      answer = WithMore(std::move(answer), running.LeftOut());
      if (total != sumInAnswer + running.LeftOut()) answer.Set("cumul_win", total);
      result = now = ReadRecord(answer, spin);
      now->CumulWin = total;
    }
    now->HasSum = hasSum;
    Multiply(*now, answer);
  } catch (...) {
    if (!isCounted) count({.sum = ReadValue<Decimal>(spin.response->Output["cumul_win"]), .prize = prize});
    throw;
  }
}

// He comes back after the last spin that he has seen, or after a later one. Others may have been played elsewhere.
void ResultReader::Resume(const RunningTotal::Spin& now, const LineOutput& result) {
  const WaitingRounds::Series seen = WaitingRounds::SeriesIn(game->id).value_or(Default<WaitingRounds::Series>());
  const int left = result.FsLeft;
  const bool isLast = left > 0 && left == seen.spinsLeft && now.sum == seen.sum, isPaidSpin = IsPaidSpin(result);
  known = seen.known;
  if (isLast || (!isPaidSpin && left > 0 && seen.GoesOnWith(now.sum, left))) {
    running = seen.running;
    total = isLast ? seen.total : running.Add(now, seen.total);
  } else if (isPaidSpin) {
    known = 0;
  } else {  // this is another round
    running.Resume();
    known = total;
  }
}

// A paid spin without free spins is no series, and ends the one before.
void ResultReader::Note(const WaitingRounds::Series& now) {
  series = before || now.spinsLeft > 0 ? std::optional(now) : std::nullopt;
  WaitingRounds::NoteSeries(game->id, series);
}

void ResultReader::NoteShown(bool isOwn) {
  auto shown = std::exchange(series, std::nullopt);
  if (!shown || !isOwn) return;
  shown->known = shown->total;
  if (shown->spinsLeft < 1) shown = std::nullopt;
  WaitingRounds::NoteSeries(game->id, shown);
}

// Adds what an answer may leave out: how many cells of a line have won, and whether this is a free spin.
Json ResultReader::Completed(const PlayedSpin& spin) const {
  Json answer = spin.response->Output;
  const std::string& length = game->lines.length;
  if (!length.empty() && answer["line_wins"].IsArray())
    for (Json& win : answer.At("line_wins").Items()) win.Set("deg", win[length]);
  const bool isTold = !answer["game_mode"].Text().empty() && (!nextMode || spin.isResumed);
  if (!isTold && (spin.isFree || nextMode)) answer.Set("game_mode", spin.isFree ? "FG" : "BG");
  return answer;
}

std::shared_ptr<LineOutput> ResultReader::ReadRecord(const Json& answer, const PlayedSpin& spin) const {
  auto own = Results::All().find(game->reskinOf.empty() ? game->id : game->reskinOf);
  Record record(answer);
  std::shared_ptr<LineOutput> read = own == Results::All().end() ? ways.record() : own->second();
  if (game->lines.byCells && lines) FindLines(read->LineWins, *lines);
  ways.complete(*read, spin);
  return read;
}

RunningTotal::Spin ResultReader::SumsOf(const LineOutput& now, Decimal prize) const {
  RunningTotal::Spin sums{.sum = now.CumulWin, .own = now.OwnWin, .prize = prize};
  if (!before || sums.own > 0) return sums;
  const Certain won = ways.certain(now);
  sums.own = won.byLines + won.byOthers;
  sums.amounts = won.amounts;
  return sums;
}

void ResultReader::Multiply(LineOutput& now, const Json& answer) const {
  bool isDue = false;
  for (LineWin& win : now.LineWins) {
    if (win.By.empty() && win.Times > 1) win.By = {win.Times};
    std::vector<int> cells = win.WayPos;
    if (cells.empty() && lines) cells = lines->CellsOf(win.Line, win.Pc);
    for (int i = 0; i < std::min(win.Pc, static_cast<int>(cells.size())); ++i)
      if (auto found = now.MultipliedAt.find(cells[i]); found != now.MultipliedAt.end())
        win.By.push_back(found->second);
    isDue |= !win.By.empty();
  }
  if (!isDue) return;
  MultipliedLines multiplied{.told = ReadValue<Decimal>(answer["spin_line_win"]),
                             .times = ReadValue<Decimal>(answer["multiplier"])};
  if (now.HasSum) multiplied.won = now.CumulWin - Before();
  multiplied.others = ways.certain(now).byOthers;
  multiplied.Settle(now.LineWins);
}

}  // namespace slots
