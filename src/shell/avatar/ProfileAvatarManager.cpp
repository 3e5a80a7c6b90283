/*
 * Sends each avatar or nickname operation to the casino as one request tagged with a
 * ChangeProfileType, and turns the answer into an event. The request methods go through Ask, and
 * OnAnswer then picks the event by the tag. Answers that describe the stored profile also replace
 * `saved`, while try-ons reach listeners through the event alone.
 */
#include "shell/avatar/ProfileAvatarManager.h"

#include "api/requests/AccountRequests.h"
#include "core/IPlayer.h"
#include "engine/base/Text.h"

namespace shell {
namespace {

const Component::Known<ProfileAvatarManager> known;

using Type = ChangeProfileType;
using Requests = AccountRequests;

}  // namespace

void ProfileAvatarManager::OnCreate() {
  // The saved profile belongs to one player, so a change of player empties it and lets go of the
  // question under way.
  IPlayer::Changed.Subscribe(this, [this] {
    question.LetGo();
    saved.reset();
  });
}

void ProfileAvatarManager::Ask(Request request, Type type) {
  // A call during a running request is dropped without any event, so callers that wait for an
  // answer check IsBusy first.
  if (IsBusy()) return;
  request->isQuiet = true;
  question.Ask(std::move(request), [this, type](const ReqEvtArgs& answer) { OnAnswer(answer, type); });
}

void ProfileAvatarManager::OnAnswer(const ReqEvtArgs& answer, Type type) {
  if (!answer.IsSuccessResponse()) return ChangeFailed.Raise(type);
  if (type == Type::Reset) {
    // If `saved` says 5 attempts and a try-on was answered with 3, `saved` keeps 5 until this line
    // copies the 3.
    if (saved) saved->attempts = attempts;  // what was tried on is gone, and stays counted
    return TempProfileReset.Raise();
  }
  auto settings = ReadRecord<ProfileSettingsData>(answer.parsedContent);
  attempts = settings.attempts;
  bool isReal = type == Type::GetProfile || type == Type::CheckEmptyAvatar || type == Type::SaveAvatar ||
                type == Type::SaveAvatarEmpty;
  // Set before the event is raised, so a listener that reads Saved() already gets the new profile.
  if (isReal) saved = settings;
  ProfileAvatarChanged.Raise(settings, type);
}

void ProfileAvatarManager::GetProfileSettings() { Ask(Requests::GetProfileData(Json::Object()), Type::GetProfile); }
void ProfileAvatarManager::CheckEmptyAvatar() { Ask(Requests::GetProfileData(Json::Object()), Type::CheckEmptyAvatar); }
void ProfileAvatarManager::SaveAvatarData(const AvatarData& avatar) {
  Ask(Requests::GetProfileAvatar(avatar.ToJson()), Type::SaveAvatar);
}
void ProfileAvatarManager::SaveAvatarData() { Ask(Requests::GetProfileAvatar(), Type::SaveAvatarEmpty); }
void ProfileAvatarManager::GetAvatarData(const AvatarData& avatar) {
  Ask(Requests::GetRandomAvatarData(avatar.ToJson(), "/avatar"), Type::Avatar);
}
void ProfileAvatarManager::ChangeSex(Sex sex) {
  Ask(Requests::GetProfileDataPATCH(Json::Object({{"sex", Upper(NameOf(sex))}}), "/sex"), Type::Sex);
}
void ProfileAvatarManager::ChangeNicknameType(NicknamePartType type) {
  const char* part = type == NicknamePartType::FirstName ? "/first_name" : "/second_name";
  Ask(Requests::GetChangePATCH(part), Type::NickName);
}
void ProfileAvatarManager::PostResetTempProfile() { Ask(Requests::PostResetData("/reset"), Type::Reset); }

}  // namespace shell
