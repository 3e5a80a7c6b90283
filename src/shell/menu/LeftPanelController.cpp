#include "shell/menu/LeftPanelController.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/market/CountryContainer.h"
#include "core/names/PageId.h"
#include "core/names/RemoteConfigParam.h"
#include "engine/base/Log.h"
#include "engine/device/AppLifecycle.h"
#include "models/GameData.h"
#include "models/PlayerModel.h"
#include "services/popups/ShowPopup.h"
#include "shell/menu/IBonusState.h"
#include "shell/menu/MenuRowRule.h"
#include "shell/menu/SupportChat.h"
#include "shell/pages/IPageNavigator.h"
#include "shell/session/LogoutManager.h"

namespace shell {
namespace {
const Component::Known<LeftPanelController> known;
const Component::Known<LeftPanelWidgetController> widget;

using Type = LeftPanelButtonType;
}  // namespace

void LeftPanelController::OnCreate() {
  if (addToControllersManager) ControllersManager::Instance().AddController(this);
  const CountryData& market = CountryContainer::Current();
  for (auto* one : GetAllBelow<LeftPanelButton>(Inactive::Include)) buttons.emplace_back(one);
  RemoveButtons(Type::ApplicationExit);
  if (!market.isAboutUsAvailable) RemoveButtons(Type::Organization);
  if (!market.isBonusesAvailable) RemoveButtons(Type::Bonuses);
  if (!market.countryDependingUIElements.IsActive(ElementsUI::LogoutInMainMenu)) RemoveButtons(Type::Logout);
}

// Phones leave an app by themselves, and what a market lacks isn't shown grey.
void LeftPanelController::RemoveButtons(Type type) {
  std::erase_if(buttons, [&](const auto& button) {
    if (!button || button->ButtonType() != type) return !button;
    button->SetActiveStatus(false);
    button->DisableButton();
    return true;
  });
}

void LeftPanelController::OnStart() {
  remoteConfig = GetController<RemoteConfig>();
  GetModel<PlayerModel>()->ModelUpdated.Subscribe(this, &LeftPanelController::UpdateRows);
  if (remoteConfig) {
    remoteConfig->RemoteValuesReceived.Subscribe(this, &LeftPanelController::UpdateRows);
    remoteConfig->RemoteValuesErrorReceived.Subscribe(this, &LeftPanelController::UpdateRows);
  }
  for (const auto& button : std::exchange(buttons, {})) {
    button->Click.Subscribe(this, &LeftPanelController::OnButtonClick);
    buttonTypeToButtons[button->ButtonType()] = button;
  }
  UpdateRows();
}

// ---- which rows there are

bool LeftPanelController::IsAvailable(const LeftPanelButton& button) const {
  return button.ButtonType() == Type::Bonuses ? IsBonusesEnable() : button.IsFor(IsDemo());
}

bool LeftPanelController::IsSignedIn() const { return !IsDemo(); }

bool LeftPanelController::IsBonusesEnable() const {
  auto* bonuses = FindController<IBonusState>();
  return IsSignedIn() && bonuses && bonuses->IsBonusEnabled();
}

void LeftPanelController::UpdateButton(Type type) {
  auto found = buttonTypeToButtons.find(type);
  if (found == buttonTypeToButtons.end() || !found->second)
    return MQLogger::Log("Cant update button with type " + NameOf(type));
  MQLogger::Log("UpdateButton button type " + NameOf(type));
  found->second->SetActiveStatus(IsAvailable(*found->second));
}

void LeftPanelController::UpdateBonusesButton() {
  if (!buttonTypeToButtons.empty()) UpdateButton(Type::Bonuses);
}

// By the values of whoever plays now.
void LeftPanelController::UpdateRows() {
  for (const auto& [type, button] : buttonTypeToButtons) {
    auto* rule = button && remoteConfig ? button->Get<MenuRowRule>() : nullptr;
    if (rule) {
      if (rule->IsOffered()) button->EnableButton();
      else button->DisableButton();
    }
    UpdateButton(type);
  }
}

bool LeftPanelController::GetIsEnableButton(Type type) const {
  return type != Type::Achievements || !remoteConfig ||
         remoteConfig->GetBoolValue(RemoteConfigParam::AchievementsEnabled);
}

// ---- where they lead

void LeftPanelController::OnButtonClick(LeftPanelButton* button) {
  Type type = button->ButtonType();
  if (type == Type::Logout)
    return LogoutManager::AskToLeave("BackButton3", WhileAlive(this, [=, this] { Click.Raise(type); }));
  Click.Raise(type);
  if (type == Type::ApplicationExit) ShowApplicationExit();
  else OpenPage(*button);
}

void LeftPanelController::OpenPage(const LeftPanelButton& button) {
  bool isDemo = !IsSignedIn();
  PageId page = isDemo ? button.DemoUserPageid() : button.PageId();
  shell::OpenPage(page, {}, isDemo && page == PageId::Login && button.ButtonType() != Type::Bonuses);
}

void LeftPanelController::ShowApplicationExit() {
  Analytic::Send({"mq_application_exit_click"});
  ShowPopup(PopupData::Universal, "ExitPopupTitle", "Windows_Popup_Exit", {"BackButton3"},
            PopupButton{"Quit", [] { AppLifecycle::Shared().RaiseQuit(); }});
}

// ---- support

void LeftPanelController::ShowSupportPopUp() {
  if (!SupportChat::IsOffered()) return shell::OpenPage(PageId::Support);
  auto openChat = WhileAlive(this, [this] {
    OpenSupportChat();
    Analytic::Send({"mq_support_open_chat"});
  });
  ShowPopup(PopupData::Support, "SupportHelpPageTitle", "SupportHelpPageText", {"OpenChat", openChat},
            PopupButton{"Close", [] { Analytic::Send({"mq_support_closed"}); }});
}

void LeftPanelController::OpenSupportChat() { SupportChat::Open(this); }

}  // namespace shell
