/*
 * Checks how amounts become text and come back from it, and which word form follows a number. Most
 * tests walk a table: a row holds a value and the texts expected from several methods, so one
 * value shows where rounding, cutting and shortening part ways. The helpers are built per test
 * from a language tag and two decimal counts, whereas the symbol texts and word endings depend on
 * shared state that their tests set themselves.
 */
#include <gtest/gtest.h>

#include "core/market/InfoMQContainer.h"
#include "engine/data/Localization.h"
#include "services/text/CutAmounts.h"
#include "services/text/NumberFormatHelper.h"
#include "services/text/NumeralEndingHelper.h"

using namespace services;

// The two sizes are the decimals of the normal form and of the optional one; the leading flag
// stays false throughout these tests.
static NumberFormatHelper For(const char* languageTag, int floatPartSize, int floatOptionalPartSize) {
  return NumberFormatHelper(core::CurrencyFormat{false, languageTag, floatPartSize, floatOptionalPartSize});
}

// One market writes whole amounts bare and others with two decimals, the other shows decimals only where they count.
TEST(Amounts, AreWrittenToTheCentInBothMarkets) {
  // Both write two decimals, but the optional size of 0 makes the English helper round to whole
  // amounts in GetCurrencyOptionalFormat: -1234.5 gives "-1,235" there and "-1,234.50" in the
  // normal form.
  NumberFormatHelper russian = For("ru-RU", 2, 2), english = For("en-NG", 2, 0);
  auto blank = [](std::string text) {  // easier to read below
    // The no-break space takes two bytes in UTF-8, hence the length of 2. The search may restart
    // from the front, as each round removes one of them.
    for (size_t at; (at = text.find("\u00A0")) != text.npos;) text.replace(at, 2, " ");
    return text;
  };
  struct {
    double value;
    const char* russian;
    const char* english;
    const char* optional;
    const char* bare;
    const char* big;
    const char* plus;
    const char* cut;
  } rows[] = {
      {0, "0", "0", "0", "0,00", "0", "0", "0"},
      {0.01, "0,01", "0.01", "0", "0,01", "0,01", "0,01", "0,01"},
      {0.1 + 0.2, "0,30", "0.30", "0", "0,30", "0,30", "0,30", "0,30"},
      {1.005, "1,01", "1.01", "1", "1,01", "1", "1,01", "1"},
      {1.15, "1,15", "1.15", "1", "1,15", "1,15", "1,15", "1,15"},
      {8.2, "8,20", "8.20", "8", "8,20", "8,20", "8,20", "8,20"},
      {-1234.5, "-1 234,50", "-1,234.50", "-1,235", "-1234,50", "-1 234,50", "-1 234,50", "-1 234,50"},
      {-0.001, "0,00", "0.00", "0", "0,00", "-0,01", "0,00", "-0,01"},
      {999.99, "999,99", "999.99", "1,000", "999,99", "999,99", "999,99", "999,99"},
      {12345, "12 345", "12,345", "12,345", "12345,00", "12,34 K", "12K+", "12 345"},
      {999999, "999 999", "999,999", "999,999", "999999,00", "999,99 K", "999K+", "999 999"},
      {1050000, "1 050 000", "1,050,000", "1,050,000", "1050000,00", "1,05 M", "1M+", "1 050 000"},
      {2500000, "2 500 000", "2,500,000", "2,500,000", "2500000,00", "2,50 M", "2.5M", "2 500 000"},
      {999999999.99, "999 999 999,99", "999,999,999.99", "1,000,000,000", "999999999,99", "999,99 M", "999.9M+",
       "999 999 999,99"},
  };
  for (const auto& row : rows) {
    SCOPED_TRACE(row.value);
    // The double 1.005 lies a little below that number, yet "1,01" is expected, so the conversion
    // has to yield the short decimal and not the binary tail. For the same reason 0.1 + 0.2 has to
    // end as "0,30".
    engine::Decimal value(row.value);
    EXPECT_EQ(blank(russian.GetCurrencyFormat(value)), row.russian);
    EXPECT_EQ(english.GetCurrencyFormat(value), row.english);
    EXPECT_EQ(english.GetCurrencyOptionalFormat(value), row.optional);
    EXPECT_EQ(russian.GetCurrencyF2(value), row.bare);
    // The big form cuts downwards and doesn't round: 999999 stays "999,99 K" and doesn't become a
    // million, 1.005 gives "1", and -0.001 gives "-0,01".
    EXPECT_EQ(blank(russian.GetStringBigValue(value)), row.big);
    // A plus says that something was cut off: 12345 gives "12K+", while 2500000 fits exactly into
    // "2.5M" and has none. Below the shortened range this form rounds like the normal one, so
    // 1.005 is "1,01" here.
    EXPECT_EQ(blank(russian.GetStringBigValuePlus(value)), row.plus);
    // Cuts downwards like the big form but keeps all the digits before the comma.
    EXPECT_EQ(blank(russian.GetCurrencyTrimFormat(value)), row.cut);
    // Parse has to read the helper's own output, no-break spaces included, and what comes back is
    // the value rounded to two decimals, not the original.
    EXPECT_EQ(russian.Parse(russian.GetCurrencyFormat(value)), value.Rounded(2));
  }
  // A million millions is past the largest unit, and the answer is an empty text.
  EXPECT_EQ(russian.GetStringBigValue(1'000'000'000'000), "");
  engine::Decimal typed = *engine::Decimal::Parse("1234.5");
  EXPECT_EQ(russian.Parse("1 234,5"), typed);
  EXPECT_FALSE(russian.Parse("12 р."));
  // The overload for text formats what is a number and hands back anything else unchanged.
  EXPECT_EQ(english.GetCurrencyFormat("1234567"), "1,234,567");
  EXPECT_EQ(english.GetCurrencyFormat("soon"), "soon");

  // This language groups with the narrow no-break space U+202F but keeps the point for decimals.
  // Reading is more lenient than writing: a plain space, a comma or no grouping at all give the
  // same amount.
  NumberFormatHelper belarus = For("en-BY", 2, 2);
  EXPECT_EQ(belarus.GetCurrencyFormat(*engine::Decimal::Parse("1234567.5")), "1\u202F234\u202F567.50");
  for (const char* text : {"1\u202F234.5", "1 234.5", "1,234.5", "1234.5"}) EXPECT_EQ(belarus.Parse(text), typed);
}

// Two decimals are the least an amount with a fraction gets, not the most: 12.5 is filled up to
// "12.50" and 12.123456 keeps all six, while 12.00 counts as whole.
TEST(Amounts, KeepEveryDecimalOfAnExactOne) {
  NumberFormatHelper format = For("en-US", 2, 2);
  struct {
    const char* value;
    const char* text;
  } rows[] = {
      {"12", "12"}, {"12.00", "12"}, {"12.5", "12.50"}, {"12.123456", "12.123456"}, {"-1234567.891", "-1,234,567.891"}};
  for (const auto& row : rows) EXPECT_EQ(format.GetExactCurrencyFormat(*engine::Decimal::Parse(row.value)), row.text);
  // Unlike the exact form, this one writes the zeros of a whole amount.
  EXPECT_EQ(format.GetCurrencyOptionalN2Format(1000), "1,000.00");
  // The floor goes towards minus infinity, so a negative amount grows in size: -1.255 becomes
  // -1.26, not -1.25.
  EXPECT_EQ(format.TrimToFloor(*engine::Decimal::Parse("-1.255")).Text(), "-1.26");
}

// An amount is shortened when nothing is lost by it. Thousands may take two decimals, so 12340 is
// "12.34K" but 12345 stays in full; millions may take three, so 1255000 is "1.255M" but 1255500
// stays. With true as the second argument 5000 stays in full as well.
TEST(Amounts, AreShortenedOnlyWhereAsked) {
  NumberFormatHelper format = For("en-US", 2, 2);
  struct {
    double value;
    const char* from1000;
    const char* from10K;
  } rows[] = {{999, "999", "999"},
              {5000, "5K", "5,000"},
              {12340, "12.34K", "12.34K"},
              {12345, "12,345", "12,345"},
              {150000, "150K", "150K"},
              {1250000, "1.25M", "1.25M"},
              {1255000, "1.255M", "1.255M"},
              {1255500, "1,255,500", "1,255,500"},
              {9990000, "9.99M", "9.99M"},
              {123450000, "123.45M", "123.45M"},
              {1234.5, "1,234.50", "1,234.50"}};
  for (const auto& row : rows) {
    EXPECT_EQ(format.RoundedOffFormat(engine::Decimal(row.value), false), row.from1000);
    EXPECT_EQ(format.RoundedOffFormat(engine::Decimal(row.value), true), row.from10K);
  }
  // Here digits may be lost: the rest is cut after one decimal, so 1999 is "1.9K". There is no
  // step up to millions, as 1234567 shows.
  EXPECT_EQ(format.GetFloorKFormat(999), "999");
  EXPECT_EQ(format.GetFloorKFormat(1999), "1.9K");
  EXPECT_EQ(format.GetFloorKFormat(2000), "2K");
  EXPECT_EQ(format.GetFloorKFormat(1234567), "1234.5K");
}

TEST(Amounts, OnSymbolsAreShortWhereTheyAreLarge) {
  // Without the settings installed below, even a large amount is written in full.
  EXPECT_EQ(SymbolAmountText(250000), AmountText(250000));
  EXPECT_EQ(SymbolWinText(2), "2.00");
  // The container is shared by the whole process and changes how symbol amounts are written; the
  // last line of the test takes it out again so that later tests don't inherit it.
  core::InfoMQContainer::Use(std::make_shared<core::InfoMQContainer>(engine::ReadRecord<core::InfoMQContainer>(
      *engine::Json::Parse(R"({"typeServer": "Custom", "customPort": "localhost"})"))));
  EXPECT_EQ(SymbolAmountText(9999), AmountText(9999));
  EXPECT_EQ(SymbolWinText(12500), "12.5K");
  // The second argument is the amount from which shortening begins: 99999 stays in full under
  // 100000. Past it the rest is cut, so 123456 gives "123.45k" and not "123.46k".
  EXPECT_EQ(SymbolAmountText(99999, 100000), AmountText(99999));
  EXPECT_EQ(SymbolAmountText(250000, 100000), "250k");
  EXPECT_EQ(SymbolAmountText(123456, 100000), "123.45k");
  core::InfoMQContainer::Use(nullptr);
}

TEST(NumeralEndings, AreRightInBothLanguages) {
  // The forms are given in the order many, few, one.
  NumeralEndingHelper tickets("билетов", "билета", "билет"), english("tickets", "tickets", "ticket");
  struct {
    int count;
    const char* russian;
    // In Russian the last digit decides, except that 11, 12, 111 and 112 take the form for many.
    // In English 21 and 101 stay plural, so the Russian rule mustn't be used there.
    const char* english;
  } rows[] = {{0, "билетов", "tickets"},   {1, "билет", "ticket"},     {2, "билета", "tickets"},
              {5, "билетов", "tickets"},   {11, "билетов", "tickets"}, {12, "билетов", "tickets"},
              {21, "билет", "tickets"},    {22, "билета", "tickets"},  {101, "билет", "tickets"},
              {111, "билетов", "tickets"}, {112, "билетов", "tickets"}};
  auto& words = engine::Localization::Instance();
  for (const auto& row : rows) {
    SCOPED_TRACE(row.count);
    // The language is shared state and GetTicketLeftEnding follows it, so it is switched before
    // each check.
    words.SetLanguage("ru");
    EXPECT_EQ(tickets.GetFullWordEnding(row.count), row.russian);
    EXPECT_EQ(tickets.GetTicketLeftEnding(row.count), row.russian);
    words.SetLanguage("en");
    EXPECT_EQ(english.GetTicketLeftEnding(row.count), row.english);
  }
}
