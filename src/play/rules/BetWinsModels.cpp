#include "play/rules/BetWinsModels.h"

#include "core/games/Game.h"
#include "engine/base/Log.h"
#include "engine/data/Field.h"

namespace play {
namespace {

Decimal NotFound() {
  MQLogger::Log("Key not found");
  return 0;
}

Decimal At(const std::vector<Decimal>& wins, int index) {
  return index >= 0 && index < static_cast<int>(wins.size()) ? wins[index] : NotFound();
}

std::vector<std::pair<int, Decimal>> LastColumn(const ZarvelBetWinsModel::Grid& table) {
  std::vector<std::pair<int, Decimal>> rows;
  for (const auto& row : table) rows.emplace_back(rows.size(), row.empty() ? 0 : row.back());
  return rows;
}

std::map<std::string, std::shared_ptr<IBetWinsModel>>& Models() {
  static std::map<std::string, std::shared_ptr<IBetWinsModel>> models;
  return models;
}

}  // namespace

void SlotBetWinsModel::Parse(Decimal betAmount, const Json& betData) { wins[betAmount] = ReadValue<Wins>(betData); }

const SlotBetWinsModel::Wins& SlotBetWinsModel::WinsOf(Decimal bet) const {
  static const Wins none;
  auto found = wins.find(bet);
  if (found == wins.end()) found = wins.begin();
  return found == wins.end() ? none : found->second;
}

Decimal SlotBetWinsModel::GetWinValue(Decimal bet, int column, int row) const {
  auto table = wins.find(bet);
  if (table == wins.end()) return NotFound();
  auto symbol = table->second.find(column);
  return symbol == table->second.end() ? NotFound() : At(symbol->second, row - 1);
}

void ZarvelBetWinsModel::Parse(Decimal betAmount, const Json& betData) { data[betAmount] = ReadValue<Grid>(betData); }

Decimal ZarvelBetWinsModel::GetWinValue(Decimal bet, int column, int row) const {
  auto grid = data.find(bet);
  if (grid == data.end() || column < 0 || column >= static_cast<int>(grid->second.size())) return NotFound();
  return At(grid->second[column], row - 1);
}

std::vector<std::pair<int, Decimal>> ZarvelBetWinsModel::WinsAt(Decimal bet) const {
  auto grid = data.find(bet);
  return grid == data.end() ? std::vector<std::pair<int, Decimal>>() : LastColumn(grid->second);
}

std::vector<std::pair<int, Decimal>> ZarvelBetWinsModel::WinsOf(const Grid& table) {
  auto wins = LastColumn(table);
  std::erase_if(wins, [](const auto& row) { return row.second <= 0; });
  return wins;
}

void SimpleBetWinsModel::Parse(Decimal betAmount, const Json& betData) {
  data[betAmount] = ReadValue<std::vector<Decimal>>(betData);
}

Decimal SimpleBetWinsModel::GetWinValue(Decimal bet, int, int row) const {
  auto found = data.find(bet);
  return found == data.end() ? NotFound() : At(found->second, row - 1);
}

std::vector<std::pair<int, Decimal>> SimpleBetWinsModel::WinsAt(Decimal bet) const {
  std::vector<std::pair<int, Decimal>> wins;
  if (auto found = data.find(bet); found != data.end())
    for (size_t i = first; i < found->second.size(); ++i)
      if (int place = static_cast<int>(wins.size()); found->second[i] > 0) wins.emplace_back(place, found->second[i]);
  return wins;
}

void RulesBetPageModelGamesMap::RegisterGame(const std::string& id,
                                             const std::function<std::shared_ptr<IBetWinsModel>()>& provider) {
  Models()[id] = provider();
}

std::shared_ptr<IBetWinsModel> RulesBetPageModelGamesMap::GetModel(GameName name) {
  auto& model = Models()[GameOf(name).id];
  if (!model) model = std::make_shared<SlotBetWinsModel>();
  return model;
}

}  // namespace play
