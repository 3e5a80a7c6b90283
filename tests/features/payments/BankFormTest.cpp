#include <gtest/gtest.h>

#include "features/payments/widgets/EripInput.h"

using namespace features::payments;

TEST(BankFormTest, TakesItsOwnExamplesAndADateAsAnybodyWritesIt) {
  const auto& form = PayOutEripInputConfig::Shared();
  for (const PayOutInputData& line : form.inputData)
    EXPECT_TRUE(line.placeholder.empty() || line.IsComplete(line.WhileTyping(line.placeholder))) << line.serverName;
  const PayOutInputData &birthday = *form.GetInputData("BIRTHDAY"), &expiry = *form.GetInputData("CARD_EXPIRY");
  EXPECT_EQ(birthday.WhileTyping("31.12.1990"), "31/12/1990");
  EXPECT_EQ(expiry.WhileTyping("ab1c2/3"), "12/3");
  EXPECT_EQ(form.GetInputData("FIRST6_LAST5")->WhileTyping("4242x424"), "4242 42–4");
  for (const char* date : {"99/99/9999", "31/02/1990"}) EXPECT_FALSE(birthday.IsComplete(date)) << date;
  for (const char* date : {"13/40", "00/40", "12/20", "12/4"}) EXPECT_FALSE(expiry.IsComplete(date)) << date;
  EXPECT_TRUE(expiry.IsComplete("12/40"));
}
