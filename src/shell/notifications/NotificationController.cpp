#include "shell/notifications/NotificationController.h"

#include <set>

#include "api/INetworkTransportSystem.h"
#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/RemoteConfig.h"
#include "core/names/PageId.h"
#include "core/names/RemoteConfigParam.h"
#include "core/time/DateTimeExtensions.h"
#include "core/time/ServerClock.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "models/GameData.h"
#include "models/PlayerModel.h"
#include "services/popups/PopupManager.h"
#include "shell/autostart/GameAutoStartController.h"
#include "shell/notifications/MessageTarget.h"
#include "shell/notifications/NotificationInAppPopupImage.h"
#include "shell/pages/PageNavigator.h"
#include "shell/session/UserDataRefresher.h"

namespace shell {
namespace {

const Component::Known<NotificationController> known;

constexpr std::pair<const char*, RemoteConfigParam> inAppTargetToRemoteConfigParams[] = {
    {"ACHIEVEMENTS", RemoteConfigParam::AchievementsEnabled}};

bool IsSwitchedOff(const InApp& inApp) {
  auto* remote = GetController<RemoteConfig>();
  for (auto [target, param] : inAppTargetToRemoteConfigParams)
    if (inApp.data.target == target && remote && !remote->GetBoolValue(param)) return true;
  return false;
}

// Without it a quiz would lead nowhere.
IQuizPage* QuizPage() { return World::Current().Find<IQuizPage>(); }

bool IsBox(BonusBalanceType type) {
  return type == BonusBalanceType::MYSTERY_BOX || type == BonusBalanceType::SUPER_MYSTERY_BOX;
}

}  // namespace

void NotificationController::OnStart() {
  proxy = std::make_shared<NotificationProxy>();
  proxy->NewsLoaded.Subscribe(this, &NotificationController::OnNews);
  proxy->InAppsLoaded.Subscribe(this, &NotificationController::OnInApps);
  proxy->QuizLoaded.Subscribe(this, &NotificationController::OnQuizzes);
  if (auto* navigator = GetController<IPageNavigator>())
    navigator->PageChanged.Subscribe(this, &NotificationController::OnPageChanged);
  GetModel<PlayerModel>()->DemoUpdated.Subscribe(this, &NotificationController::OnDemoUpdated);
  if (auto* refresher = GetController<UserDataRefresher>())
    refresher->NotificationsStale.Subscribe(this, &NotificationController::RefreshNotifications);
  if (auto* popups = GetController<IPopupManager>())
    popups->PopupHide.Subscribe(this, &NotificationController::OnPopupHide);
  if (!IsDemo()) GetNotifications();
}

// What one player was told is not for the next.
void NotificationController::OnDemoUpdated(bool demo) {
  HideAnnounced();
  announced.clear();
  proxy->news.clear();
  proxy->inApps.clear();
  proxy->quizzes.clear();
  if (!demo) GetNotifications();
}

// A message belongs to the lobby. Elsewhere it would lie over what has begun, such as a battle; it comes again later.
void NotificationController::OnPageChanged(IPage* page) {
  if (page->PageIdentifier() != PageId::GameSelector) return HideAnnounced();
  if (IsDemo()) return;
  isUpdated = false;
  GetNotifications();
}

// ---- asking

// While it is settled where the client opens, answers would be lost.
Routine NotificationController::GetNotifications() {
  if (!GetController<INetworkTransportSystem>()) co_return;  // ./look shows the scene without a casino
  while (GameAutoStartController::IsTransitionChecking()) co_await NextFrame();
  if (!proxy->IsWaitNewsResponse) {
    notificationsLoadStatus[NotificationType::News] = false;
    proxy->GetNews();
  }
  if (!proxy->IsWaitInAppsResponse) {
    notificationsLoadStatus[NotificationType::InApp] = false;
    proxy->GetInApps();
  }
  if (proxy->IsWaitQuizzesResponse) co_return;
  auto* navigator = GetController<PageNavigator>();
  // A link can lead to a quiz that the page doesn't have yet: then it is asked for here.
  bool cameFromQuiz =
      navigator && navigator->PreviousPageId() == PageId::Quiz && (!QuizPage() || QuizPage()->HadQuiz());
  bool wasJustAsked =
      lastQuizShowTime && (DateTime::UtcNow() - *lastQuizShowTime).TotalSeconds() <= delayBetweenQuizzes;
  // A quiz that isn't asked for must not hold back the others.
  notificationsLoadStatus[NotificationType::Quiz] = cameFromQuiz || wasJustAsked;
  if (cameFromQuiz || wasJustAsked) proxy->quizzes.clear();
  else proxy->GetQuiz();
}

void NotificationController::OnLoaded(NotificationType type, bool any) {
  if (GameAutoStartController::IsTransitionChecking()) return;
  isUpdated |= any;
  notificationsLoadStatus[type] = true;
  for (NotificationType kind : {NotificationType::News, NotificationType::InApp, NotificationType::Quiz})
    if (!notificationsLoadStatus[kind]) return;
  if (!std::exchange(isUpdated, false)) return;
  notificationsLoadStatus.clear();
  ShowAll();
}

// ---- showing

void NotificationController::ShowAll() {
  ConfirmAgain();
  std::vector<NotificationType> order{NotificationType::InApp, NotificationType::News, NotificationType::Quiz};
  if (orderSettings) order = orderSettings->Types();
  for (NotificationType kind : order) {
    if (kind == NotificationType::InApp)
      for (const InApp& inApp : proxy->inApps)
        if (IsNew(kind, inApp.inAppId)) {
          if (IsSwitchedOff(inApp)) Read(inApp.inAppId, kind);
          else ShowInAppPopup(inApp);
        }
    if (kind == NotificationType::News)
      for (const News& news : proxy->news)
        if (IsNew(kind, news.id)) ShowNewsPopup(news);
    if (kind == NotificationType::Quiz && QuizPage())
      for (const Quiz& quiz : proxy->quizzes)
        if (IsNew(kind, quiz.id)) ShowQuizPopup(quiz);
  }
}

// The casino still sends what the player has read: it hasn't heard of that, and would send it at the next start, too.
void NotificationController::ConfirmAgain() {
  std::set<std::pair<NotificationType, int>> confirmed;
  auto confirm = [&](NotificationType type, int id) {
    auto found = announced.find({type, id});
    bool isRead = found != announced.end() && !found->second;
    if (isRead && confirmed.emplace(type, id).second) proxy->ReadNotification(id, type);
  };
  for (const InApp& one : proxy->inApps) confirm(NotificationType::InApp, one.inAppId);
  for (const News& one : proxy->news) confirm(NotificationType::News, one.id);
}

// It waits for its turn in the lobby. One that is dropped there, unread, comes with later answers.
void NotificationController::Announce(IPopup* popup, NotificationType type, int id) {
  auto* popups = GetController<PopupManager>();
  if (popups && !Contains(popups->Standing(), popup)) return;  // refused, as wheels wait: it comes with later answers
  popup->IsWanted = IsInLobby;
  popup->isUnread = true;
  announced[{type, id}] = popup;
}

void NotificationController::HideAnnounced() {
  for (const auto& [what, popup] : std::map(announced))
    if (popup) NeedController<IPopupManager>()->HidePopup(popup);
}

void NotificationController::OnPopupHide(IPopup* popup) {
  std::erase_if(announced, [&](const auto& one) { return one.second == popup; });
}

void NotificationController::Read(int id, NotificationType type) {
  announced[{type, id}] = nullptr;
  proxy->ReadNotification(id, type);
}

void NotificationController::ShowInAppPopup(const InApp& inApp) {
  auto* popups = GetController<IPopupManager>();
  if (!popups) return;
  const InAppData& data = inApp.data;
  Analytic::Send({"mq_inapp_open", {{"inapp_type", data.type}, {"mq_inapp_template_id", inApp.templateId}}});
  MQLogger::Log("ShowInAppPopup: " + data.type + " inapp");
  IPopup* popup = popups->Show(PopupData::NotificationInAppImage);
  popup->UpdateAdditionalInfoText(data.additionalInfo);
  popup->TypeOfInApp(data.type);
  popup->UpdateData(inApp);
  popup->UpdateTitle(data.subject);
  popup->UpdateMainText(data.message);
  popup->UpdateButtonText(0, data.buttonText);
  popup->EnableButton(1, data.closable || data.hideButton);  // there is always a way out
  popup->EnableButton(0, !data.hideButton);
  Announce(popup, NotificationType::InApp, inApp.inAppId);
  Confirm(*popup, inApp, 0);
  Confirm(*popup, inApp, 1);
  AddInAppAction(inApp, *popup);
}

void NotificationController::Confirm(IPopup& popup, const InApp& inApp, int button) {
  popup.AddButtonCallback(button,
                          std::function<void()>(WhileAlive(this, [this, id = inApp.inAppId, look = inApp.templateId] {
                            Read(id, NotificationType::InApp);
                            Analytic::Send({"mq_inapp_close", {{"mq_inapp_template_id", look}}});
                          })));
}

void NotificationController::AddInAppAction(const InApp& inApp, IPopup& popup) {
  const std::string &action = inApp.data.action, &target = inApp.data.target;
  void (NotificationController::*go)(const std::string&) = action == "URL"    ? &NotificationController::ToUrl
                                                           : action == "PAGE" ? &NotificationController::ToPage
                                                           : action == "BONUS_GAME"
                                                               ? &NotificationController::ToBonusGame
                                                               : nullptr;
  if (auto* holder = dynamic_cast<NotificationInAppPopupImage*>(&popup); holder && action == "PAGE")
    holder->SetInAppDataTarget(target);
  if (go)
    return popup.AddButtonCallback(0,
                                   std::function<void()>(WhileAlive(this, [this, go, target, look = inApp.templateId] {
                                     (this->*go)(target);
                                     Analytic::Send({"mq_inapp_cta", {{"mq_inapp_template_id", look}}});
                                   })));
  for (const auto& feature : notificationInAppDataActions)
    if (feature) feature->ValidateActionInApp(inApp, popup);
}

void NotificationController::ShowNewsPopup(const News& news) {
  auto* popups = GetController<IPopupManager>();
  if (!popups || ServerNowLocal() >= GetTimeSince1970(std::string_view(news.finishShow))) return;
  Analytic::Send({"mq_news_open", {{"mq_news_id", news.id}}});
  IPopup* popup = popups->Show(PopupData::UniversalPurple);
  popup->UpdateTitle(news.title);
  popup->UpdateMainText(news.content);
  popup->UpdateButtonText(0, Term("Continue"));
  popup->EnableButton(1, false);
  Announce(popup, NotificationType::News, news.id);
  popup->AddButtonCallback(0, std::function<void()>(WhileAlive(this, [this, id = news.id] {
                             Read(id, NotificationType::News);
                             Analytic::Send({"mq_news_close", {{"mq_news_id", id}}});
                           })));
}

void NotificationController::ShowQuizPopup(const Quiz& quiz) {
  auto* popups = GetController<IPopupManager>();
  if (!popups) return;
  if (IQuizPage* page = QuizPage()) page->InitQuiz(quiz);
  IPopup* popup = popups->Show(PopupData::NotificationQuizImage);
  popup->UpdateData(quiz);
  popup->UpdateTitle(quiz.startTitle);
  popup->UpdateMainText(quiz.startDescription);
  popup->EnableButton(1, true);
  Announce(popup, NotificationType::Quiz, quiz.id);
  if (!IsNew(NotificationType::Quiz, quiz.id)) lastQuizShowTime = DateTime::UtcNow();
  popup->AddButtonCallback(1, std::function<void()>(WhileAlive(this, [this, id = quiz.id] {
                             MQLogger::Log("Notification controller: Quiz skipped");
                             announced[{NotificationType::Quiz, id}] = nullptr;
                             proxy->CompleteQuiz(id);
                             Analytic::Send({"mq_quiz_skip", {{"mq_quiz_id", id}}});
                           })));
  popup->AddButtonCallback(0, std::function<void()>(WhileAlive(this, [this, id = quiz.id] {
                             proxy->StartQuiz(id);
                             OpenPage(PageId::Quiz);
                             Analytic::Send({"mq_quiz_start", {{"mq_quiz_id", id}}});
                           })));
}

// ---- where they lead

void NotificationController::ToUrl(const std::string& url) { FollowMessage("URL", url); }
void NotificationController::ToPage(const std::string& action) { FollowMessage("PAGE", action); }

void NotificationController::ToBonusGame(const std::string& target) {
  auto type = ParseEnum<BonusBalanceType>(target);
  if (!type || *type == BonusBalanceType::None) return;
  constexpr BonusBalanceType games[] = {BonusBalanceType::WHEEL_OF_FORTUNE, BonusBalanceType::SUPER_WHEEL,
                                        BonusBalanceType::SECRET_WHEEL, BonusBalanceType::MYSTERY_BOX,
                                        BonusBalanceType::SUPER_MYSTERY_BOX};
  if (std::ranges::find(games, *type) == std::end(games))
    return MQLogger::LogError("Wrong type BonusBalanceType - " + NameOf(*type) + " ");
  if (IsBox(*type)) Analytic::Send({"mq_surprise_open_box", {{"type_box", *type}}});
  for (auto* opener : World::Current().FindAll<IBonusGameOpener>()) opener->OpenBonusGame(*type);  // each knows its own
}

}  // namespace shell
