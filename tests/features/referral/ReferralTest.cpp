#include "features/referral/ReferralProxy.h"
#include "models/profile/ProfileProxy.h"
#include "support/Line.h"

using namespace features::referral;

namespace {
struct Friends : Line {
  Friends() : Line({.demo = false}) { Enter(); }
};
}  // namespace

TEST_F(Friends, ACodeIsMadeOnceAndNeverAskedForWithoutEnd) {
  ReferralProxy proxy;
  std::string codes;
  auto ask = [&] {
    proxy.GetOrGenerateCode([&](const ReferralCodeData& data) { codes += data.code + " "; },
                            [&](ServerError) { codes += "none "; });
    UntilIdle();
  };
  ask();
  ask();
  EXPECT_EQ(codes, "MARQ-7351 MARQ-7351 ");
  EXPECT_EQ(casino.Seen("GET /api/v2/referral/code").size(), 1u);
  for (const char* route : {"GET /api/v2/referral", "GET /api/v2/referral/code"}) casino.Answer(route, Json::Object());
  ask();
  EXPECT_EQ(codes, "MARQ-7351 MARQ-7351 none ");
  EXPECT_EQ(casino.Seen("GET /api/v2/referral/code").size(), 2u);
}

TEST_F(Friends, TheProfileNamesWhatFriendsBring) {
  ReferralData data;
  EXPECT_FALSE(data.TakeFromProfile());
  EXPECT_FALSE(data.HasLevels());  // nobody has promised anything
  ProfileProxy profile;
  profile.GetProfileData({});
  UntilIdle();
  EXPECT_TRUE(data.TakeFromProfile());
  EXPECT_TRUE(data.HasLevels());
  EXPECT_EQ(data.MaxBonus(), 21);
  EXPECT_EQ(data.ReferralBonuses.back().currency, BonusBalanceType::SUPER_WHEEL);
}
