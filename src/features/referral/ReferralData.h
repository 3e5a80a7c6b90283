#pragma once
#include <string>
#include <vector>

#include "core/prizes/PrizeNames.h"
#include "core/time/DateTimeExtensions.h"
#include "engine/base/DateTime.h"
#include "engine/base/Event.h"
#include "engine/data/Field.h"
#include "features/referral/Referral.h"

namespace features::referral {

// A level of the programme: what a friend's payments bring.
struct ReferralBonus {
  int level = field("level");
  long long paymentSum = field("paymentSum");
  int bonus = field("bonus");                                             // spins
  BonusBalanceType currency = field("currency", BonusBalanceType::None);  // of this wheel
};

// The player's code, and who has used it.
struct ReferralCodeData {
  std::string code = field("code");
  int bonusCount = field("bonusCount");
  int registrationCount = field("registrationCount");
};

// A friend who came.
struct ReferralStatisticData {
  int bonusCount = field("bonusCount");
  DateTime registrationDate = DateOf(field("registrationDate"));  // local
};

struct ReferralHistoryData {
  bool HasNext = field("hasNext");
  int Page = field("page");
  std::vector<ReferralStatisticData> referrals = field("referrals");
};

// What the screens of the programme share.
class ReferralData {
 public:
  const std::string& Code() const { return code; }
  void SetCode(std::string value);
  bool IsCodeValid() const { return !code.empty(); }
  bool HasLevels() const { return MaxBonus() > 0 && MinPayment() > 0; }  // else nobody promises anything
  int MaxBonus() const;                                                  // of all levels
  long long MinPayment() const;                                          // that counts at all

  std::vector<ReferralBonus> ReferralBonuses;
  long long Limit = 1000;  // friends
  std::vector<ReferralStatisticData> StatisticDatas;
  Event<const std::string&> CodeChanged;

  // Levels and limit as the player's profile names them; false, with a warning, when it doesn't.
  bool TakeFromProfile();

 private:
  std::string code;
};

}  // namespace features::referral
