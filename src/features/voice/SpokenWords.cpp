#include "features/voice/SpokenWords.h"

#include <fmt/format.h>

#include <map>
#include <numeric>

#include "engine/base/Lists.h"
#include "engine/base/Text.h"
#include "engine/data/Json.h"

namespace features::voice {
namespace {

bool IsLetter(char32_t c) { return (c >= U'a' && c <= U'z') || (c >= U'а' && c <= U'я'); }

// ---- number words

const std::map<std::string, int, std::less<>> numbers = [] {
  std::map<std::string, int, std::less<>> known;
  const std::pair<int, const char*> words[] = {{0, "ноль нуль нуля"},
                                               {1, "один одну одна одного"},
                                               {2, "два две двух"},
                                               {3, "три трех"},
                                               {4, "четыре четырех"},
                                               {5, "пять пяти"},
                                               {6, "шесть шести"},
                                               {7, "семь семи"},
                                               {8, "восемь восьми"},
                                               {9, "девять девяти"},
                                               {10, "десять десяти"},
                                               {11, "одиннадцать одиннадцати"},
                                               {12, "двенадцать двенадцати"},
                                               {13, "тринадцать тринадцати"},
                                               {14, "четырнадцать четырнадцати"},
                                               {15, "пятнадцать пятнадцати"},
                                               {16, "шестнадцать шестнадцати"},
                                               {17, "семнадцать семнадцати"},
                                               {18, "восемнадцать восемнадцати"},
                                               {19, "девятнадцать девятнадцати"},
                                               {20, "двадцать двадцати"},
                                               {30, "тридцать тридцати"},
                                               {40, "сорок сорока"},
                                               {50, "пятьдесят пятидесяти пятдесят"},
                                               {60, "шестьдесят шестидесяти шестдесят"},
                                               {70, "семьдесят семидесяти семдесят"},
                                               {80, "восемьдесят восьмидесяти восемдесят"},
                                               {90, "девяносто девяноста"},
                                               {100, "сто ста сотня сотню сотни"},
                                               {200, "двести двухсот"},
                                               {300, "триста трехсот"},
                                               {400, "четыреста четырехсот"},
                                               {500, "пятьсот пятисот"},
                                               {600, "шестьсот шестисот"},
                                               {700, "семьсот семисот"},
                                               {800, "восемьсот восьмисот"},
                                               {900, "девятьсот девятисот"}};
  for (const auto& [value, forms] : words)
    for (const std::string& form : Split(forms, " ")) known[form] = value;
  return known;
}();

// Begins like a number, and is none that we know: whoever says "сто сорокапять" must not get a bet of a hundred.
bool IsBrokenNumber(std::string_view word) {
  static const std::vector<std::string> stems{"двадц",   "тридц",  "сорок",  "пятьд",   "пятид",
                                              "шестьд",  "шестид", "семьд",  "семид",   "восемьд",
                                              "восьмид", "девяно", "надцат", "миллион", "миллиард"};
  return std::ranges::any_of(stems, [&](const std::string& stem) { return word.find(stem) != word.npos; });
}

enum class Unit { None, Rouble, Kopeck };
Unit UnitOf(std::string_view word) {
  static const std::vector<std::string> roubles{"руб", "рубль", "рубля", "рублей", "рублю", "рубли", "рублеи"};
  static const std::vector<std::string> kopecks{"коп", "копейка", "копейки", "копеек", "копейку", "копеика", "копеики"};
  return Contains(roubles, std::string(word))   ? Unit::Rouble
         : Contains(kopecks, std::string(word)) ? Unit::Kopeck
                                                : Unit::None;
}

// Reads one number from the words, and how many of them belong to it.
struct Reader {
  const std::vector<std::string>& words;
  size_t at = 0;

  bool Is(std::string_view word) const { return at < words.size() && words[at] == word; }
  bool IsThousand() const { return Is("тысяча") || Is("тысячи") || Is("тысяч") || Is("тысячу") || Is("тыс"); }

  // Hundreds, tens, ones: each smaller than what stands there already.
  std::optional<double> Below(double limit) {
    std::optional<double> sum;
    for (double room = limit; at < words.size(); ++at) {
      std::string_view word = words[at];
      double value = 0;
      if (auto known = numbers.find(word); known != numbers.end()) value = known->second;
      else if (IsDigit(static_cast<unsigned char>(word[0]))) value = Json(std::string(word)).Double();
      else break;
      if (value >= room || (sum && value == 0)) break;
      sum = sum.value_or(0) + value;
      bool isWhole = value == std::floor(value);
      room = !isWhole                                     ? 0
             : value >= 100 && std::fmod(value, 100) == 0 ? 100
             : value >= 20 && std::fmod(value, 10) == 0   ? 10
                                                          : 0;
    }
    return sum;
  }

  std::optional<double> Number() {
    if (Is("полтора") || Is("полторы")) {
      ++at;
      return 1.5;
    }
    auto sum = Below(1e9);
    if (IsThousand()) {
      ++at;
      sum = sum.value_or(1) * 1000;
      if (auto rest = Below(1000)) *sum += *rest;
    }
    if (sum && Is("с") && at + 1 < words.size() && words[at + 1] == "половиной") {
      at += 2;
      *sum += 0.5;
    }
    return sum;
  }
};

struct Amount {
  double value = 0;
  Unit unit = Unit::None;
};

// Every number of an utterance; nothing when one can't be understood.
std::optional<std::vector<Amount>> AmountsIn(std::string_view text) {
  std::vector<std::string> words = WordsOf(text);
  std::vector<Amount> found;
  for (Reader reader{words}; reader.at < words.size();) {
    auto number = reader.Number();
    Unit unit = reader.at < words.size() ? UnitOf(words[reader.at]) : Unit::None;
    if (!number && unit == Unit::None) {
      if (IsBrokenNumber(words[reader.at])) return {};
      ++reader.at;
      continue;
    }
    static const std::vector<std::string> single{"рубль", "копейка", "копейку"};
    bool isOne = number || Contains(single, words[reader.at]);
    if (unit != Unit::None) ++reader.at;
    if (!isOne) {  // "рублей пять" are about five
      number = reader.Number();
      // How many roubles?
      if (!number || (reader.at < words.size() && UnitOf(words[reader.at]) != Unit::None)) return {};
    }
    found.push_back({number.value_or(1), unit});
  }
  return found;
}

}  // namespace

std::vector<std::string> WordsOf(std::string_view text) {
  std::u32string letters = ToCodePoints(Lower(text)), word;
  std::vector<std::string> words;
  auto end = [&] {
    if (!word.empty()) words.push_back(FromCodePoints(word));
    word.clear();
  };
  for (size_t i = 0; i < letters.size(); ++i) {
    char32_t c = letters[i] == U'ё' ? U'е' : letters[i];
    bool isPoint = (c == U'.' || c == U',') && !word.empty() && IsDigit(word.back()) && i + 1 < letters.size() &&
                   IsDigit(letters[i + 1]);
    if (isPoint) {
      word += U'.';
    } else if (!IsDigit(c) && !IsLetter(c)) {
      end();
    } else {
      if (!word.empty() && IsDigit(c) != (IsDigit(word.back()) || word.back() == U'.')) end();  // "5руб"
      word += c;
    }
  }
  end();
  return words;
}

float Similarity(std::string_view first, std::string_view second) {
  std::u32string a = ToCodePoints(first), b = ToCodePoints(second);
  size_t longest = std::max(a.size(), b.size());
  if (longest == 0) return 1;
  std::vector<size_t> row(b.size() + 1);
  std::iota(row.begin(), row.end(), size_t{0});
  for (size_t i = 1; i <= a.size(); ++i) {
    size_t diagonal = std::exchange(row[0], i);
    for (size_t j = 1; j <= b.size(); ++j) {
      size_t changed = diagonal + (a[i - 1] == b[j - 1] ? 0 : 1);
      diagonal = row[j];
      row[j] = std::min({row[j] + 1, row[j - 1] + 1, changed});
    }
  }
  return 1 - static_cast<float>(row.back()) / static_cast<float>(longest);
}

std::optional<double> NumberParser::ParseAmount(std::string_view text) {
  auto amounts = AmountsIn(text);
  if (!amounts || amounts->empty() || amounts->size() > 2) return {};
  Amount first = amounts->front(), last = amounts->back();
  // "рубль двадцать" is one amount.
  if (amounts->size() == 2 && (first.unit != Unit::Rouble || last.unit == Unit::Rouble || last.value >= 100)) return {};
  double roubles = amounts->size() == 1 && first.unit == Unit::Kopeck ? first.value / 100 : first.value;
  if (amounts->size() == 2) roubles += last.value / 100;
  return std::round(roubles * 100) / 100;
}

std::optional<int> NumberParser::ParseNumber(std::string_view text) {
  auto amounts = AmountsIn(text);
  if (!amounts || amounts->size() != 1 || amounts->front().unit != Unit::None) return {};
  double value = amounts->front().value;
  return value == std::floor(value) && value < 1e6 ? std::optional(static_cast<int>(value)) : std::nullopt;
}

bool NumberParser::HasNumber(std::string_view text) {
  auto amounts = AmountsIn(text);
  return !amounts || !amounts->empty();
}

std::string NumberParser::ReplaceWordsWithDigits(std::string_view text) {
  std::vector<std::string> words = WordsOf(text), written;
  for (Reader reader{words}; reader.at < words.size();) {
    if (auto number = reader.Number()) written.push_back(fmt::format("{:g}", *number));
    else written.push_back(words[reader.at++]);
  }
  return Join(written, " ");
}

}  // namespace features::voice
