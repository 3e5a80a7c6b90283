/*
 * Turns each call into a request: a key picks the path, and the caller's token and callback are
 * passed on untouched. Where a path needs a free ending, `PathTo` and `MakeUrl` take the place of
 * the lookup inside `Make`. Joining a campaign and applying a promo code are wrapped in `Once`;
 * the other requests are not.
 */
#include "api/requests/CampaignRequests.h"

#include "api/requests/Make.h"

namespace api {

Request CampaignRequests::GetAllCampaigns(const std::string& token) { return Make(GET, Key::PromoCampaigns, token); }

Request CampaignRequests::ParticipateInCampaign(const std::string& token, int campaignId, const std::string& levelId,
                                                AnswerHandler callback) {
  // The values in braces go by position, and the list takes numbers as well as texts, so the
  // compiler won't notice if the two are swapped.
  return Once(Make(GET, Key::PromoCampaignParticipate, {campaignId, levelId}, token, callback));
}

Request CampaignRequests::ParticipateInCampaignForce(const std::string& token, int campaignId,
                                                     const std::string& levelId, AnswerHandler callback) {
  // Only the key differs from `ParticipateInCampaign`; nothing in the values tells the server that
  // this one is forced.
  return Once(Make(GET, Key::PromoCampaignParticipateForce, {campaignId, levelId}, token, callback));
}

Request CampaignRequests::GetCampaignsHistory(const std::string& token, int offset, const std::string& limit,
                                              AnswerHandler callback) {
  return Make(GET, Key::PromoCampaignsHistory, {offset, limit}, token, callback);
}

Request CampaignRequests::CheckGameExistInCampaigns(const std::string& token, const std::string& gameServerId,
                                                    AnswerHandler callback) {
  return Make(GET, Key::PromoCampaignGameExist, {gameServerId}, token, callback);
}

Request CampaignRequests::CheckNewCampaignsAvailable(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::IsNewCampaignsAvailable, token, callback);
}

Request CampaignRequests::GetBonusBalance(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::GetBonusBalance, token, callback);
}

Request CampaignRequests::GetSmallContests(const std::string& token, AnswerHandler callback) {
  // A POST in spite of its name, and it has no body.
  return Make(POST, Key::Contests, token, callback);
}

Request CampaignRequests::PostContestsUrlPart(const std::string& token, const std::string& urlPart,
                                              AnswerHandler callback) {
  // `urlPart` is added to the finished path as it stands, with no slash put between; an empty one
  // leaves the path of the contests itself.
  return MakeUrl(POST, PathTo(Key::Contests, {}) + urlPart, token, callback);
}

Request CampaignRequests::PostContestsLobby(const std::string& token, AnswerHandler callback) {
  return Make(POST, Key::LobbyContest, token, callback);
}

Request CampaignRequests::PUTContestsUrlPart(const std::string& token, const std::string& urlPart,
                                             AnswerHandler callback) {
  // The same `urlPart` gives the same path as in `PostContestsUrlPart`; only the verb tells the
  // two apart.
  return MakeUrl(PUT, PathTo(Key::Contests, {}) + urlPart, token, callback);
}

Request CampaignRequests::PostCheckClipBoard(const std::string& token, const std::string& text,
                                             AnswerHandler callback) {
  return Make(POST, Key::CheckPromo, token, callback, text);
}

Request CampaignRequests::PostApplyPromo(const std::string& token, const std::string& code, AnswerHandler callback) {
  // The body comes after the callback and is the bare code, not a JSON object as in
  // `PostHistoryPromo`.
  return Once(Make(POST, Key::ApplyPromoCode, token, callback, code));
}

Request CampaignRequests::PostHistoryPromo(const std::string& token, int page, int size, AnswerHandler callback) {
  // Paging goes into the body, not the path: page 2 with size 20 is sent as {"page": 2, "size":
  // 20}. Neither number is checked here.
  return Make(POST, Key::HistoryPromoCode, token, callback, Json::Object({{"page", page}, {"size", size}}));
}

Request CampaignRequests::GetReferralCode(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::GetReferralCode, token, callback);
}

Request CampaignRequests::GenerateReferralCode(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::GenerateReferralCode, token, callback);
}

Request CampaignRequests::GetReferralStatistics(const std::string& token, int page, int size, AnswerHandler callback) {
  // Paged through the body in the same way as `PostHistoryPromo`, so this too is a POST.
  return Make(POST, Key::GetReferralStatistics, token, callback, Json::Object({{"page", page}, {"size", size}}));
}

}  // namespace api
