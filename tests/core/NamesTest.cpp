#include <gtest/gtest.h>

#include "core/games/Game.h"
#include "core/names/TypeRequest.h"

namespace core {
namespace {

NAMED_ENUM(Step, First, Second, Tenth = 10, Eleventh, Again = 1, Below = -3)

TEST(Names, AreWrittenOnceAndReadBothWays) {
  EXPECT_EQ(NameOf(Step::Eleventh), "Eleventh");
  EXPECT_EQ(NameOf(Step::Again), "Second") << "the first name of a number counts";
  EXPECT_EQ(ParseEnum<Step>("Again"), Step::Second);
  EXPECT_EQ(ParseEnum<Step>("Below"), Step::Below);
  EXPECT_EQ(ParseEnum<Step>("11"), Step::Eleventh);
  EXPECT_EQ(ParseEnum<Step>("eleventh"), std::nullopt);
  EXPECT_EQ(ParseEnum<Step>(""), std::nullopt);

  EXPECT_EQ(NameOf(TypeRequest::POST_UPLOAD), "POST_UPLOAD");
  EXPECT_EQ(NameOf(static_cast<PageId>(55)), "55");
}

}  // namespace
}  // namespace core
