#include "core/pages/ServerActionPageMapping.h"

#include "core/Features.h"
#include "core/IPlayer.h"
#include "core/games/Game.h"
#include "core/names/PageId.h"
#include "core/names/SubPageId.h"
#include "engine/base/EnumNames.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/data/Field.h"

namespace core {
namespace {

// Features bring the words of their own pages ("words" in Feature.json):
// without the feature, a word leads to the lobby.
std::optional<PageData> OfFeature(const std::string& word) {
  for (const Json& entry : FeatureEntries("words"))
    if (Contains(entry["words"].Items(), Json(word)))
      return PageData{ReadValue<PageId>(entry["page"]),
                      ParseEnum<SubPageId>(entry["subPage"].Text()).value_or(SubPageId{})};
  return std::nullopt;
}

std::optional<PageData> Find(std::string_view action) {
  const std::string word = Upper(action);
  if (word == "LOBBY") return PageData{PageId::GameSelector};
  if (word == "TULMAC" || word == "LOTTO") return PageData{PageId::None};
  if (auto own = OfFeature(word)) return own;
  const Game& game = GameOf(action);
  return game && !game.isAnnounced ? std::optional(PageData{game.page}) : std::nullopt;
}

}  // namespace

PageData ServerActionPageMapping::GetPageData(std::string_view action) {
  const auto found = Find(action);
  if (found && found->pageId == PageId::Login && !IsDemo()) return {PageId::GameSelector};  // he is signed in
  if (found) return *found;
  MQLogger::Log("ServerActionPageMapping: No key found for page " + std::string(action) +
                ". Returned PageData for LOBBY");
  return {PageId::GameSelector};
}

bool ServerActionPageMapping::HasItem(std::string_view action) { return Find(action).has_value(); }

bool ServerActionPageMapping::CanShowPageWithoutAuthorization(std::string_view action) {
  std::string word = Upper(action);
  return word == "ABOUT" || word == "SUPPORT";
}

bool ServerActionPageMapping::IsOverlappedPage(std::string_view action) { return Upper(action) == "LOGIN"; }
bool ServerActionPageMapping::IsOverlappedPage(PageId page) { return page == PageId::Login; }

}  // namespace core
