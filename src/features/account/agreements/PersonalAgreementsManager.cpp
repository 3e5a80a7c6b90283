#include "features/account/agreements/PersonalAgreementsManager.h"

#include "api/INetworkTransportSystem.h"
#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "core/names/PageId.h"
#include "core/names/RemoteConfigParam.h"
#include "core/prefs/CustomPrefsManager.h"
#include "engine/base/DateTime.h"
#include "engine/scene/World.h"
#include "features/account/ProfileRequests.h"
#include "features/account/agreements/PersonalAgreementsPopupController.h"
#include "models/GameData.h"
#include "models/PlayerModel.h"
#include "shell/pages/IPageNavigator.h"

namespace features::account {
namespace {

const Component::Known<PersonalAgreementsManager> known;

constexpr const char* keyPrefs = "agreements_popup_shown";
constexpr const char* unsentPrefs = "agreements_unsent";
constexpr const char* dateTimeFormat = "dd/MM/yyyy HH:mm:ss";

bool IsRecord(const ReqEvtArgs& answer) {
  return answer.IsSuccessResponse() && answer.content.find('{') != std::string::npos;
}

// Whether the casino's record holds this choice. Without a record it doesn't.
bool HasAll(const ReqEvtArgs& answer, const Choice& choice, const std::optional<std::string>& data) {
  if (!IsRecord(answer)) return false;
  const auto now = ReadRecord<PersonalData>(answer.parsedContent);
  return (!data || now.AgreementData() == data) && std::ranges::all_of(choice, [&now](const auto& one) {
           return now.GetAgreementValue(one.first) == one.second;
         });
}

// What a new player has ticked, until the casino has it.
Choice Unsent() {
  const std::string kept = CustomPrefsManager::Instance().GetPref(unsentPrefs, "", PrefsDataType::Custom);
  return ReadValue<Choice>(Json::Parse(kept).value_or(Json()));
}
void KeepUnsent(const Choice& choice) {
  Json unsent = Json::Object();
  for (auto [type, value] : choice) unsent.Set(NameOf(type), value);
  CustomPrefsManager::Instance().SetPrefValue(unsentPrefs, choice.empty() ? "" : unsent.Write(), PrefsDataType::Custom);
}
bool HasUnsent() { return !Unsent().empty(); }

}  // namespace

void PersonalAgreementsManager::OnStart() {
  changing.tellsAtOnce = true;
  IPlayer::Changed.Subscribe(this, &PersonalAgreementsManager::OnPlayerChanged);
  Follow();
}

Routine PersonalAgreementsManager::Follow() {
  co_await Until([] { return GetController<IPageNavigator>() && GetController<RemoteConfig>(); });
  auto* navigator = NeedController<IPageNavigator>();
  navigator->PageChanged.Subscribe(this, &PersonalAgreementsManager::OnPageChanged);
  navigator->OverlappedPageChanged.Subscribe(this, [this](IPage*) {
    if (showAgain && IsInLobby()) LookForPopup();  // a surprise lay over the lobby as he was to be asked
  });
  NeedController<RemoteConfig>()->RemoteValuesReceived.Subscribe(this, &PersonalAgreementsManager::LookForPopup);
  GetModel<PlayerModel>()->DemoUpdated.Subscribe(this, [this](bool) { LookForPopup(); });
  LookForPopup();
}

bool PersonalAgreementsManager::IsEnabledOnRemoteConfig() const {
  return Remote<Json>(RemoteConfigParam::PersonalAgreements)["enabled"].Bool();
}
bool PersonalAgreementsManager::IsEnablePopupOnRemoteConfig() const {
  Json remote = Remote<Json>(RemoteConfigParam::PersonalAgreements);
  return remote["enabled"].Bool() && remote["popup_enabled"].Bool();
}

bool PersonalAgreementsManager::CheckRequiredAgreements() const {
  auto required = record.RequiredAgreements();
  return required && record.CheckAgreements(*required);
}

bool PersonalAgreementsManager::IsBonusesOrRequired() const {
  auto required = record.RequiredAgreements();
  return !record.BonusesForRequiredAgreements().empty() || (required && !required->empty());
}

// ---- asking and changing

void PersonalAgreementsManager::GetPersonalAgreements(Done success, Done fail) {
  SendPersonalAgreements({}, {}, std::move(success), std::move(fail));
}

void PersonalAgreementsManager::SendPersonalAgreements(Choice choice, std::optional<std::string> data, Done success,
                                                       Done fail) {
  if (!IsEnabledOnRemoteConfig() || !GetController<INetworkTransportSystem>()) {
    MQLogger::LogWarning("the casino takes no agreements now");
    return World::Current().Later(std::move(fail));
  }
  tasks.push_back({std::move(choice), std::move(data), std::move(success), std::move(fail)});
  if (tasks.size() == 1) Run();
}

// Asked quietly: whoever gave the task tells the player what went wrong.
void PersonalAgreementsManager::Run() {
  asking.Ask(Quietly(ProfileRequests::GetPersonalAgreements()), [this](const ReqEvtArgs& answer) {
    // All that isn't sent along counts as withdrawn: without a record from the casino nothing is changed.
    if (!IsRecord(answer)) return End(false);
    Take(ReadRecord<PersonalData>(answer.parsedContent));
    const Task& task = tasks.front();
    if (task.choice.empty() && !task.data) return End(true);
    Change(task);
  });
}

// If the answer gets lost, only the casino's record says whether it has the change. Until then pages show what the
// player has chosen.
void PersonalAgreementsManager::Change(const Task& task) {
  PersonalData changed = record;
  for (auto [type, value] : task.choice) changed.UpdateAgreement(type, value);
  if (task.data) changed.UpdateAgreementData(*task.data);
  auto answered = [this, changed](const ReqEvtArgs& answer) {
    if (answer.IsSuccessResponse()) Take(changed);
    End(answer.IsSuccessResponse());
  };
  auto isDone = [choice = task.choice, data = task.data](const ReqEvtArgs& answer) -> std::optional<bool> {
    return HasAll(answer, choice, data);
  };
  auto found = [this, isDone](const ReqEvtArgs& answer) {
    if (IsRecord(answer)) Take(ReadRecord<PersonalData>(answer.parsedContent));
    End(*isDone(answer));
  };
  changing.Send(Quietly(ProfileRequests::SendPersonalAgreements(changed.ToJson())), answered,
                Quietly(ProfileRequests::GetPersonalAgreements()), found, {isDone, [] {}});
}

PersonalData PersonalAgreementsManager::Chosen() const {
  PersonalData shown = record;
  for (const Task& task : tasks)
    for (auto [type, value] : task.choice) shown.UpdateAgreement(type, value);
  return shown;
}

void PersonalAgreementsManager::Take(PersonalData taken) {
  record = std::move(taken);
  isKnown = true;
  AgreementsChanged.Raise();
}

void PersonalAgreementsManager::End(bool success) {
  Task task = std::move(tasks.front());
  tasks.pop_front();
  if (Choice unsent = Unsent(); success && !unsent.empty()) {  // an older choice mustn't undo this one
    for (auto [type, value] : task.choice) unsent.erase(type);
    KeepUnsent(unsent);
  }
  if (!tasks.empty()) Run();
  if (const Done& next = success ? task.success : task.fail) next();
}

void PersonalAgreementsManager::OnPlayerChanged() {
  asking.LetGo();
  changing.LetGo();
  tasks.clear();
  record = {};
  isKnown = false;
  showAgain = popupShown = false;
  AgreementsChanged.Raise();
}

// ---- a new player

void PersonalAgreementsManager::SetRegistrationOrRestoreState(bool on) {
  if (std::exchange(isRegistrationOrRestore, on) && !on) LookForPopup();
}

void PersonalAgreementsManager::SendPersonalAgreementsRegistration(const Choice& choice) {
  KeepUnsent(choice);
  isRegistrationOrRestore = false;
  LookForPopup();  // the player may have left the registration page already
}

void PersonalAgreementsManager::SendUnsent() {
  Choice unsent = Unsent();
  for (const Task& task : tasks)
    for (auto [type, value] : task.choice) unsent.erase(type);  // he has chosen anew, and it is on its way
  if (!unsent.empty()) SendPersonalAgreements(unsent, {}, WhileAlive(this, [this] { LookForPopup(); }), {});
}

// ---- the popup that asks for what is missing

void PersonalAgreementsManager::OnPageChanged(IPage* page) {
  if (page->PageIdentifier() == PageId::GameSelector) LookForPopup();
}

void PersonalAgreementsManager::LookForPopup() {
  if (IsDemo() || isRegistrationOrRestore || !tasks.empty() || !IsEnabledOnRemoteConfig()) return;
  if (HasUnsent()) return SendUnsent();
  if (popupShown || !IsEnablePopupOnRemoteConfig()) return;
  GetPersonalAgreements(WhileAlive(this,
                                   [this] {
                                     if (HasUnsent()) return SendUnsent();  // the player has ticked them since
                                     auto* popups = GetController<PersonalAgreementsPopupController>();
                                     if (popupShown || isRegistrationOrRestore || !IsPopupDue() || !popups) return;
                                     popupShown = true;
                                     showAgain = false;
                                     popups->ShowAgreementPopups();
                                   }),
                        {});
}

bool PersonalAgreementsManager::IsPopupDue() const {
  if (!CheckBindingAgreements()) return true;
  if (!IsBonusesOrRequired() || CheckRequiredAgreements()) return false;
  std::string text = CustomPrefsManager::Instance().GetPref(keyPrefs, "", PrefsDataType::Custom);
  auto shown = DateTime::Parse(text, dateTimeFormat);
  double delay = Remote<Json>(RemoteConfigParam::PersonalAgreements)["popup_show_after_days"].Double(7);
  return showAgain || !shown || (DateTime::Now() - *shown).Days() >= delay;
}

void PersonalAgreementsManager::SetLocalStorageShowPopupDateTime() {
  showAgain = false;
  CustomPrefsManager::Instance().SetPrefValue(keyPrefs, DateTime::Now().Text(dateTimeFormat), PrefsDataType::Custom);
}

}  // namespace features::account
