#include <gtest/gtest.h>

#include "features/payments/widgets/EripInput.h"

using namespace features::payments;

TEST(BankFormTest, TakesItsOwnExamplesAndADateAsAnybodyWritesIt) {
  const auto& form = PayOutEripInputConfig::Shared();
  for (const PayOutInputData& line : form.inputData)
    EXPECT_TRUE(line.placeholder.empty() || line.IsComplete(line.WhileTyping(line.placeholder))) << line.serverName;
  EXPECT_EQ(form.GetInputData("BIRTHDAY")->WhileTyping("31.12.1990"), "31/12/1990");
}
