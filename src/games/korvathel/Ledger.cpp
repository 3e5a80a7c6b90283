#include "games/korvathel/Ledger.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"

namespace games::korvathel {
namespace {

void Write(const std::string& line) { engine::MQLogger::Log("[Korvathel][Win] " + line); }
std::string Number(engine::Decimal amount) { return engine::Format("{0:0.####}", amount); }

}  // namespace

void WinLedger::Begin(std::string of, engine::Decimal counter) {
  isOpen = true;
  context = std::move(of);
  stages.clear();
  start = counter;
  added = 0;
  Write("── BEGIN [" + context + "] counter=" + Number(start));
}

void WinLedger::Add(engine::Decimal amount, const std::string& stage) { Enter(amount, stage, ""); }

void WinLedger::Enter(engine::Decimal amount, const std::string& stage, const std::string& more) {
  if (!isOpen) return;
  const engine::Decimal counter = start + added;
  const std::string told =
      amount > 0 ? Number(counter) + " → " + Number(counter + amount) : "skip, counter=" + Number(counter);
  Write("+" + Number(std::max(engine::Decimal(0), amount)) + "  " + stage + "  (" + told + ")" + more);
  stages += (stages.empty() ? "" : "; ") + stage + (amount > 0 ? "=+" + Number(amount) : "=0");
  if (amount > 0) added += amount;
}

void WinLedger::Set(engine::Decimal before, engine::Decimal now, const std::string& reason) {
  Write("SET " + Number(now) + "  [" + reason + "]  (" + Number(before) + " → " + Number(now) + ")");
}

void WinLedger::AddLines(const std::vector<slots::LineWin>& wins, const std::string& stage) {
  if (!isOpen) return;
  engine::Decimal sum = 0;
  for (size_t i = 0; const slots::LineWin& one : wins) {
    Write(engine::Format("  line[{0}] symbol={1} deg={2} pay=", i++, one.WinningSymbol, one.CombinationDegree) +
          Number(one.Win));
    sum += one.Win;
  }
  Enter(sum, stage, "  lines=" + std::to_string(wins.size()));
}

void WinLedger::Check(engine::Decimal cumulWin) {
  if (!std::exchange(isOpen, false)) return;
  engine::Decimal counter = start + added;
  Write("── CHECK [" + context + "]");
  Write("  start=" + Number(start) + "  accrued=" + Number(added) +
        "  stages: " + (stages.empty() ? "(no stages)" : stages));
  Write("  counter=" + Number(counter) + "  cumul_win=" + Number(cumulWin) + "  diff=" + Number(counter - cumulWin));
  Write(counter == cumulWin ? "  OK match, no sync"
                            : "  SYNC SetWin(" + Number(cumulWin) + ")  (" + Number(counter) + " → " +
                                  Number(cumulWin) + ", delta=" + Number(cumulWin - counter) + ")");
}

}  // namespace games::korvathel
