#include <gtest/gtest.h>

#include "features/payments/records/TransactionsData.h"

using namespace features::payments;

// A sum that the player reads before he pays must be true: words that leave it open give none.
TEST(BankFeeTest, IsReckonedOnlyFromAPlainPercentage) {
  auto fee = [](const char* words, const char* amount) {
    auto bank = Default<EripBankData>();
    bank.Commission.RU = words;
    auto kept = bank.Fee(*Decimal::Parse(amount)).Amount;
    return kept ? kept->Text() : "";
  };
  EXPECT_EQ(fee("Банк удержит 1% от суммы.", "50"), "0.50");
  EXPECT_EQ(fee("Комиссия банка: 2,5\u00A0%", "33.33"), "0.84");
  for (const char* words :
       {"", "Без комиссии", "До 3%", "Не более 3%", "No more than 3%", "≈ 1%", "От 1% до 3%", "1–3%",
        "1%, не менее 2 BYN", "1% (для чужих карт)", "1% и 2 BYN", "2 BYN", "100%", "Комиссия банка 1% сверх суммы",
        "Сверх суммы банк берёт 1%", "Комиссия 3% для нерезидентов", "Комиссия от 3%"})
    EXPECT_EQ(fee(words, "50"), "") << words;
}
