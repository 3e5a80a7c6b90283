#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"
#include "features/account/signin/AuthorizationProxy.h"
#include "models/profile/ProfileProxy.h"
#include "shell/fields/ValidatedField.h"

namespace features::account {

// What the casino knows about the player, and what he can change of it: his consents to messages, and the password.
class ProfileView : public Component {
 public:
  void Refresh();  // asks the casino
  void UpdateData(const ProfileData& profile);

  void OnCreate() override;

 private:
  using Subscription = void (ProfileProxy::*)(bool, ProfileProxy::Action, ProfileProxy::Action);
  void Subscribe(const Ref<Toggle>& toggle, Subscription send, bool on);
  void UpdateUi(const std::optional<UserSubscriptionData>& subscription);
  void OnTutorialToggle(bool on);
  void ToChangePass(bool on);
  void ShowState();
  void SetSave();
  void OnChangePass();
  void Say(std::string_view term, bool isGood = false);

  Ref<Object> userInfo = field("userInfo"), changePassword = field("changePassword");
  Ref<Text> userId = field("userId"), clientVersion = field("clientVersion"), email = field("email"),
            phone = field("phone"), message = field("message");
  Ref<Button> attachEmail = field("attachEmail"), changePass = field("changePass"), saveNewPass = field("saveNewPass"),
              cancel = field("cancel");
  Ref<PasswordField> oldPassword = field("oldPassword"), newPassword = field("newPassword");
  Ref<Toggle> smsSubscription = field("smsSubscription"), emailSubscription = field("emailSubscription"),
              tutorialToggle = field("tutorialToggle");
  Ref<Object> vipDataHolder = field("vipDataHolder");
  Ref<Image> vipFrame = field("vipFrame"), vipIcon = field("vipIcon");
  Ref<Text> vipNameText = field("vipNameText"), vipDateText = field("vipDateText");
  std::vector<std::pair<std::string, std::string>> vipColors = field("vipColors");  // of the frame, by status
  std::optional<ProfileProxy> proxy;
  std::optional<AuthorizationProxy> passwords;
  Ref<Object> loading = field("loading");  // until the first data are there
  bool isWaitResponse = false, hasFailed = false, isBlank = false;
};

// How complete the profile is, while it has no e-mail address.
class ProfileProgress : public Component {
 public:
  void OnStart() override;

 private:
  void Show();
  Ref<Object> progressRoot = field("progressRoot");
  Ref<Text> text = field("text");
  int defaultPercent = field("defaultPercent", 80);
};

}  // namespace features::account
