/*
 * Writes each lobby tile as one bracketed text for analytics, in the order in which the lobby
 * gives its tiles.
 */
#include "services/analytics/LobbyAnalyticHelper.h"

#include "core/games/Game.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"

namespace services {

std::vector<std::string> GetFullLobbyTilesInfo(const LobbyModel& lobby,
                                               const std::function<bool(GameName)>& isLockedForVipStatus) {
  std::vector<std::string> texts;
  for (const auto& tile : lobby.Tiles()) {
    std::string text = Format("[{0}, {1}, {2}, {3}", Lower(tile->Type), tile->Order, tile->Fixed ? 1 : 0,
                              static_cast<int>(tile->SizeType));
    // A tile without game info ends after its size, as in "[banner, 2, 0, 1]", so readers must
    // expect four values or seven.
    if (const LobbyGameInfo* game = lobby.GetGameLobbyGameInfo(tile->Type)) {
      // An empty function, which is the default, counts as not locked for status.
      bool forOthers = isLockedForVipStatus && isLockedForVipStatus(GameOf(tile->Type).number);
      text += Format(", {0}, {1}, {2}", game->Started ? 1 : 0, game->Locked ? 1 : 0, forOthers ? 1 : 0);
    }
    texts.push_back(text + "]");
  }
  return texts;
}

}  // namespace services
