#include "slots/config/SlotGameConfig.h"

#include <fmt/format.h>

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "slots/config/SlotLook.h"
#include "slots/config/WeightedTable.h"

namespace slots {
namespace {

bool Holds(std::span<const int> list, int id) { return std::find(list.begin(), list.end(), id) != list.end(); }

// Draws one of the symbols for which `fits` returns true. If there are none, any symbol.
template <class P> const SlotIcon* Draw(const std::string& name, const std::vector<SlotIcon>& icons, P fits) {
  if (icons.empty()) return nullptr;
  int count = static_cast<int>(std::count_if(icons.begin(), icons.end(), fits));
  if (!count) {
    MQLogger::LogError(name + ": no symbol is left to draw from, any may come");
    return &icons[Random::Shared().Next(static_cast<int>(icons.size()))];
  }
  int drawn = Random::Shared().Next(count);
  for (const SlotIcon& icon : icons)
    if (fits(icon) && drawn-- == 0) return &icon;
  return nullptr;
}

// Seconds that a kind of win shows, unless the game says otherwise.
constexpr std::pair<SlotWinLineAnimationType, float> usualTimes[] = {{SlotWinLineAnimationType::Short, 0.8f},
                                                                     {SlotWinLineAnimationType::Full, 1.3f},
                                                                     {SlotWinLineAnimationType::Lazy, 1.5f},
                                                                     {SlotWinLineAnimationType::Scatter, 1.5f}};

}  // namespace

int SlotPlaceholder::Draw(bool isFree) const {
  const std::vector<int>& chances = isFree && !freeWeights.empty() ? freeWeights : weights;
  WeightedTable<int> table;
  for (size_t i = 0; i < of.size(); ++i) table.Add(of[i], i < chances.size() ? chances[i] : chances.empty());
  const int* drawn = table.Draw();
  return drawn ? *drawn : -1;
}

SlotGameConfig::SlotGameConfig() {
  if (grid.IsObject()) ReadGame();
}

void SlotGameConfig::ReadGame() {
  std::string id = raw("id").Text();
  if (name.empty()) name = id;
  Json scatter = raw("scatter"), times = raw("times");
  form = grid["form"].Text(form);
  reelsAmount = static_cast<int>(grid["reels"].Int(reelsAmount));
  symbolsPerReel = static_cast<int>(grid["rows"].Int(symbolsPerReel));
  pureSpinTime = static_cast<float>(times["pureSpin"].Double(pureSpinTime));

  if (icons.empty()) icons = ReadValue<std::vector<SlotIcon>>(raw("symbols"));
  for (SlotIcon& icon : icons) icon.Icon = SlotLook::Of(id).Symbol(id, icon.Icon);
  if (wildSymbolsIds.empty()) wildSymbolsIds = GetSymbolsIdByType(SlotSymbolType::Wild);

  if (anticipationSymbolIds.empty()) anticipationSymbolIds = ReadValue<std::vector<int>>(scatter["ids"]);
  anticipationSymbolsAmount = static_cast<int>(scatter["need"].Int(anticipationSymbolsAmount));
  if (startWindowExceptionSymbols.empty()) startWindowExceptionSymbols = anticipationSymbolIds;

  if (winTimePerLine.empty())
    for (auto [type, seconds] : usualTimes)
      winTimePerLine.push_back({type, static_cast<float>(times[NameOf(type)].Double(seconds))});
}

const SlotIcon* SlotGameConfig::GetIcon(int id) const {
  auto icon = std::find_if(icons.begin(), icons.end(), [&](const SlotIcon& one) { return one.Id == id; });
  return icon == icons.end() ? nullptr : &*icon;
}

SlotSymbolSizeFlexType SlotGameConfig::GetSizeById(int id) const {
  const SlotIcon* icon = GetIcon(id);
  return icon ? icon->Size : SlotSymbolSizeFlexType::Single;
}

int SlotGameConfig::GetSymbolIdByType(SlotSymbolType type) const {
  auto ids = GetSymbolsIdByType(type);
  return ids.empty() ? -1 : ids.front();
}

std::vector<int> SlotGameConfig::GetSymbolsIdByType(SlotSymbolType type) const {
  std::vector<int> ids;
  for (const SlotIcon& icon : icons)
    if (icon.SymbolType == type) ids.push_back(icon.Id);
  return ids;
}

int SlotGameConfig::RowsOn(int reel) const {
  return reel >= 0 && reel < static_cast<int>(reelsSizes.size()) ? reelsSizes[reel] : symbolsPerReel;
}

float SlotGameConfig::GetCellSize(int rows) const {
  if (rows >= 0 && rows < static_cast<int>(cellSizes.size())) return cellSizes[rows];
  if (cellSizes.empty())
    MQLogger::LogError(
        fmt::format("{0}: both cellSizes and cellSizesFloat are empty, GetCellSize({1}) returns 0", name, rows));
  else
    MQLogger::LogError(
        fmt::format("{0}: cellSizes index {1} is out of range [0..{2}]", name, rows, cellSizes.size() - 1));
  return 0;
}

float SlotGameConfig::GetWinTime(SlotWinLineAnimationType type, float fallback) const {
  for (const auto& one : winTimePerLine)
    if (one.AnimationType == type) return one.Duration;
  return fallback;
}

const SlotIcon* SlotGameConfig::GetRandomIcon(std::span<const int> exceptions) const {
  return Draw(name, icons, [&](const SlotIcon& icon) { return !Holds(exceptions, icon.Id); });
}

const SlotIcon* SlotGameConfig::GetRandomIconFromIncluded(std::span<const int> included) const {
  return Draw(name, icons, [&](const SlotIcon& icon) { return Holds(included, icon.Id); });
}

const SlotAnimationConfig* SlotGameConfig::GetAnimationConfigByNameOrFirst(std::string_view wanted) const {
  for (const auto& one : animationConfig)
    if (wanted.empty() || one->name == wanted) return one.get();
  return nullptr;
}

void SlotGameConfig::AddAnimationConfig(Asset<SlotAnimationConfig> config) {
  if (config && std::find(animationConfig.begin(), animationConfig.end(), config) == animationConfig.end())
    animationConfig.push_back(std::move(config));
}

}  // namespace slots
