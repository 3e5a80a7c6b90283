#pragma once
#include "api/RequestInfo.h"

namespace api {

// The piggy bank, bonus money and the VIP club.
struct BonusRequests {
  static Request GetPiggyBankBalanceInfo(const std::string& token, AnswerHandler callback = {});
  static Request PostPiggyBankWithdraw(const std::string& token, AnswerHandler callback = {});
  static Request PostBonusCreate(long long ruleId, const std::string& token, AnswerHandler callback = {});
  static Request PostBonusFinish(long long bonusId, const std::string& token, AnswerHandler callback = {});
  static Request GetSubscriptionPrivilegesAndRules(const std::string& token, AnswerHandler callback = {});
  static Request ActivateTrialSubscription(const std::string& token, const std::string& vipStatus,
                                           AnswerHandler callback = {});
  static Request GetProgressVipStatus(const std::string& token, AnswerHandler callback = {});
  static Request GetProgressPopupVipStatus(const std::string& token, AnswerHandler callback = {});
};

}  // namespace api
