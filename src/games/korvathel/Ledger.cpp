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

void WinLedger::Add(engine::Decimal amount, const std::string& stage) {
  if (!isOpen) return;
  Write("+" + Number(amount) + "  " + stage + "  (" + Number(start + added) + " → " + Number(start + added + amount) +
        ")");
  added += amount;
  stages += (stages.empty() ? "" : "; ") + stage + "=+" + Number(amount);
}

void WinLedger::AddLines(const std::vector<slots::LineWin>& wins, const std::string& stage) {
  if (!isOpen || wins.empty()) return;
  engine::Decimal sum = 0;
  for (const slots::LineWin& one : wins) {
    Write("  line[" + std::to_string(one.Line) + "] pay=" + Number(one.Win));
    sum += one.Win;
  }
  Add(sum, stage);
}

void WinLedger::Check(engine::Decimal cumulWin) {
  if (!std::exchange(isOpen, false)) return;
  engine::Decimal counter = start + added;
  Write("── CHECK [" + context + "]");
  Write("  start=" + Number(start) + "  accrued=" + Number(added) +
        "  stages: " + (stages.empty() ? "(no stages)" : stages));
  Write("  counter=" + Number(counter) + "  cumul_win=" + Number(cumulWin) + "  diff=" + Number(counter - cumulWin));
  Write(counter != cumulWin ? "  SYNC SetWin(" + Number(cumulWin) + ")" : "  OK match, no sync");
}

}  // namespace games::korvathel
