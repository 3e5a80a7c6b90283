#include "core/Manager.h"
#include "engine/data/Localization.h"
#include "lobby/interfaces/LobbyInterfaces.h"

namespace lobby {

// The names of games for which the language tables have none. Data: "prettyNames": {"ru": {"Brellow": "..."}}.
class LobbyGamePanelsPrettyNamesController : public Manager, public ILobbyGamePanelsPrettyNamesController {
 public:
  std::string GetPrettyName(PageId page) const override {
    auto names = prettyNames.find(Localization::Instance().LanguageCode());
    if (names == prettyNames.end()) return {};
    auto found = names->second.find(page);
    return found == names->second.end() ? "" : found->second;
  }

 private:
  std::map<std::string, std::map<PageId, std::string>> prettyNames = field("prettyNames");
};

namespace {
const Component::Known<LobbyGamePanelsPrettyNamesController> known;
}

}  // namespace lobby
