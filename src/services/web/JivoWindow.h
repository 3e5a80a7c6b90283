#pragma once
#include <string>

#include "core/IActivatable.h"
#include "core/Manager.h"
#include "engine/net/LocalPage.h"
#include "models/ProfileModel.h"
#include "services/web/WebView.h"

namespace services {

// By this the chat service knows a player again.
std::string ChatToken(const ProfileData& player);

// The support chat: a page of ours that the chat service fills. It is told who the player is.
class JivoWindow : public Manager, public IActivatable {
 public:
  bool IsActive() const override { return isActive; }
  void Activate(const Param& param = {}) override;
  void Deactivate() override;

  void OnCreate() override;

 private:
  void OnFailed();
  void Hide();
  std::string GetParams() const;  // the query of the page
  void OnMessage(std::string message);

  Ref<Visual> blocker = field("blocker");  // in front of the client while the chat is open
  Ref<WebView> view;
  Ref<ProfileModel> profile;
  LocalPage page{"chat"};
  bool isActive = false;
};

}  // namespace services
