#include "slots/kit/round/ResultReader.h"

#include <map>

#include "core/IPlayer.h"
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

// How far a player has seen his free spins. If he leaves them and comes back, the casino's sums alone may not say what
// the paid spin has won.
struct Series {
  RunningTotal running;
  Decimal sum, total;  // as the casino says it, and with what that leaves out
  int spinsLeft = 0;
};
Series& LastSeriesIn(const std::string& game) {
  static std::map<std::pair<long long, std::string>, Series> all;
  return all[{CurrentPlayer(), game}];
}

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
    if (spin.isResumed && !IsPaidSpin(*now)) Resume(sums, now->FsLeft);
    if (spin.isOwn) LastSeriesIn(game->id) = {running, sumInAnswer, total, now->FsLeft};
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

// He comes back after a free spin: the last that he has seen, or a later one. Others may have been played elsewhere.
void ResultReader::Resume(const RunningTotal::Spin& now, int spinsLeft) {
  const Series& seen = LastSeriesIn(game->id);
  const bool goesOn = spinsLeft > 0 && spinsLeft <= seen.spinsLeft && now.sum >= seen.sum;
  if (!goesOn) return running.Resume();  // this is another round
  running = seen.running;
  const bool isSeen = now.sum == seen.sum && spinsLeft == seen.spinsLeft;
  total = isSeen ? seen.total : running.Add(now, seen.total);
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
