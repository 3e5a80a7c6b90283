/*
 * Declares the builders for campaign, contest, promo code and referral requests. They are static
 * and share no state, so the caller brings the token to each call. The callback may be left out,
 * and an empty handler is then passed on.
 */
#pragma once
#include "api/RequestInfo.h"

namespace api {

// Promo campaigns, contests, promo codes and friends who were brought along.
struct CampaignRequests {
  // The only one here without a callback, so the caller has to work with the returned request.
  static Request GetAllCampaigns(const std::string& token);
  static Request ParticipateInCampaign(const std::string& token, int campaignId, const std::string& levelId,
                                       AnswerHandler callback = {});
  static Request ParticipateInCampaignForce(const std::string& token, int campaignId, const std::string& levelId,
                                            AnswerHandler callback = {});
  // `offset` is a number but `limit` is a text; both are handed on as given, without a check of
  // their range.
  static Request GetCampaignsHistory(const std::string& token, int offset, const std::string& limit,
                                     AnswerHandler callback = {});
  static Request CheckGameExistInCampaigns(const std::string& token, const std::string& gameServerId,
                                           AnswerHandler callback = {});
  static Request CheckNewCampaignsAvailable(const std::string& token, AnswerHandler callback = {});
  static Request GetBonusBalance(const std::string& token, AnswerHandler callback = {});
  static Request GetSmallContests(const std::string& token, AnswerHandler callback = {});
  // Begin `urlPart` with whatever separator the path needs, as none is added.
  static Request PostContestsUrlPart(const std::string& token, const std::string& urlPart, AnswerHandler callback = {});
  static Request PostContestsLobby(const std::string& token, AnswerHandler callback = {});
  static Request PUTContestsUrlPart(const std::string& token, const std::string& urlPart, AnswerHandler callback = {});
  // The code itself is the whole body.
  static Request PostCheckClipBoard(const std::string& token, const std::string& text, AnswerHandler callback = {});
  // Built with `Once`, unlike `PostCheckClipBoard`, which takes the same kind of text.
  static Request PostApplyPromo(const std::string& token, const std::string& code, AnswerHandler callback = {});
  static Request PostHistoryPromo(const std::string& token, int page, int size, AnswerHandler callback = {});
  static Request GetReferralCode(const std::string& token, AnswerHandler callback = {});
  static Request GenerateReferralCode(const std::string& token, AnswerHandler callback = {});
  // Sends a POST with `page` and `size` in its body, although the name speaks of getting.
  static Request GetReferralStatistics(const std::string& token, int page, int size, AnswerHandler callback = {});
};

}  // namespace api
