#include "api/requests/BonusRequests.h"

#include "api/requests/Make.h"

namespace api {

Request BonusRequests::GetPiggyBankBalanceInfo(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::PiggyBankBalanceInfoGet, token, callback);
}

Request BonusRequests::PostPiggyBankWithdraw(const std::string& token, AnswerHandler callback) {
  return Once(Make(POST, Key::PiggyBankWithdrawPost, token, callback));
}

Request BonusRequests::PostBonusCreate(long long ruleId, const std::string& token, AnswerHandler callback) {
  return Once(Make(POST, Key::BonusesAccountsCreate, {ruleId}, token, callback));
}

Request BonusRequests::PostBonusFinish(long long bonusId, const std::string& token, AnswerHandler callback) {
  return Once(MakePart(POST, Key::BonusesAccountsFinish, {bonusId, "cancel"}, token, callback));
}

Request BonusRequests::GetSubscriptionPrivilegesAndRules(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::GetSubscriptionPrivilegesAndRules, token, callback);
}

Request BonusRequests::ActivateTrialSubscription(const std::string& token, const std::string& vipStatus,
                                                 AnswerHandler callback) {
  return Once(Make(POST, Key::ActivateTrialSubscription, token, callback, Json::Object({{"vipStatus", vipStatus}})));
}

Request BonusRequests::GetProgressVipStatus(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::VipProgress, token, callback);
}

Request BonusRequests::GetProgressPopupVipStatus(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::VipProgressPopup, token, callback);
}

}  // namespace api
