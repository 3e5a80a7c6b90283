#pragma once
#include <string>
#include <vector>

#include "core/Manager.h"
#include "engine/scene/Component.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "features/vip/VipManager.h"
#include "lobby/interfaces/LobbyInterfaces.h"
#include "shell/buttons/NavigationButton.h"

namespace features::vip {

// What a tile says of a game that isn't open to everybody yet.
enum class StatusTrialSpinLobby { None = 0, ZeroAttempt = 10, CanTrial = 20, isVip = 30 };

// On the tile of such a game: which status opens it, from when everybody may play it, and what this player can do now:
// try it, or get the status. "closed": the whole plate; "recovery": a round waits there; "opened": for who has the
// status; "tinted": in its colour.
class TrialSpinLobbyItem : public Component, public ITrialSpinLobbyItem {
 public:
  void Init(const LobbyGame& game, const std::string& pictureTitle, PageId look) override;
  void SetItemStatus(const LobbyGameInfo& info, Object* title) override;
  std::string GetRecoverySprite(const std::vector<VipStatus>& statuses) const override;

  static StatusTrialSpinLobby GetStatusLobby(const LobbyGameInfo& info, VipStatus mine, bool isDemo);

 private:
  Ref<Object> closed = field("closed"), opened = field("opened"), recovery = field("recovery");
  std::vector<Ref<Image>> tinted = field("tinted");
  Ref<Text> openedStatus = field("openedStatus"), openedDate = field("openedDate");
  Ref<Image> emblem = field("emblem"), mark = field("mark");
  Ref<Text> name = field("name"), status = field("status"), date = field("date"), trialText = field("trialText");
  Ref<NavigationButton> trial = field("trial");
  Ref<Object> getVip = field("getVip");
};

// Gives each tile the badge of its size. Data: "badge" (a template).
class TrialSpinLobbyConfig : public Manager, public ITrialSpinLobbyConfig {
 public:
  Template GetTrialSpinLobbyBack(LobbyImagesSizeType, bool) const override { return badge; }

 private:
  Template badge = field("badge");
};

}  // namespace features::vip
