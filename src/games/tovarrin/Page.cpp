#include "api/GamesAsyncDownloadManager.h"
#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "core/names/RemoteConfigParam.h"
#include "core/time/ServerClock.h"
#include "engine/base/Lists.h"
#include "engine/scene/Template.h"
#include "games/tovarrin/Tovarrin.h"
#include "shell/pages/PageNavigator.h"

namespace games::tovarrin {
namespace {

const Component::Known<TovarrinSlotGamePage> page;
const Component::Known<TovarrinSkinsUnlockController> skins;

std::string RootOf(const std::string& game, int skin) { return game + "Reskin" + std::to_string(skin); }

// A season as the casino sends it. Without a readable first day it never opens, without a readable last day it never
// ends.
struct Season {
  int id = field("id"), order = field("order");
  std::string openDate = field("open_date"), closeDate = field("close_date"), english = field("skin_tag_en"),
              russian = field("skin_tag_ru");
  bool isForced = field("skin_name_is_forced");

  static std::optional<DateTime> Day(const std::string& text) { return DateTime::Parse(text, "dd.MM.yyyy"); }
  bool IsOpen(const DateTime& today) const {
    auto from = Day(openDate), until = Day(closeDate);
    return from && today >= *from && !(until && today >= *until);
  }
};

struct Seasons {
  std::vector<Season> All = field("tovarrin_skins");
};
struct Volatilities {
  std::vector<int> All = field("tovarrin_available_volatilities");
};

}  // namespace

// ---- the page

void TovarrinSlotGamePage::Activate(const Param& param) {
  if (reskin > 0 && NeedController<shell::PageNavigator>()->HasComeBack()) return GamePage::Activate(param);
  ChoicePage::Activate(param);
}

void TovarrinSlotGamePage::OnChosen(int volatility, int skin) {
  input = volatility;
  if (std::exchange(reskin, skin) != skin) FullDestroyGame();  // each season has a scene of its own
}

std::string TovarrinSlotGamePage::RootName() const { return RootOf(GamePage::RootName(), std::max(1, reskin)); }

// ---- what can be chosen

std::vector<GameEntry> TovarrinSkinsUnlockController::UnlockedGames() const {
  DateTime today = ServerNowLocal().Date();
  std::vector<GameEntry> open;
  auto has = [&](int id) { return std::ranges::find(open, id, &GameEntry::id) != open.end(); };
  for (const Season& one : Remote<Seasons>(RemoteConfigParam::TovarrinSlotAvailableReskins).All) {
    bool isBuilt = GamesAsyncDownloadManager::Has(RootOf("Tovarrin", one.id));
    if (!isBuilt || !one.IsOpen(today) || has(one.id)) continue;
    DateTime since = *Season::Day(one.openDate);
    open.push_back({one.id, one.order, since, one.english, one.russian, one.isForced, today == since});
  }
  if (open.empty()) open.push_back({.id = 1, .skinTagEn = "Summer", .skinTagRu = "Лето", .skinNameIsForced = true});
  SortBy(open, &GameEntry::order);
  return open;
}

std::vector<int> TovarrinSkinsUnlockController::AvailableVolatilities() const {
  return Remote<Volatilities>(RemoteConfigParam::TovarrinSlotAvailableVolatilities).All;
}

int TovarrinSkinsUnlockController::DefaultVolatility() const {
  return std::clamp(Remote<int>(RemoteConfigParam::TovarrinSlotDefaultVolatility, 1), 1, 3);
}

}  // namespace games::tovarrin
