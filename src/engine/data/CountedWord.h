#pragma once
#include <string>

#include "engine/Layers.h"
#include "engine/base/Decimal.h"

namespace engine {

// The forms of a Russian word beside a number: 21 билет, 22 билета, 25 билетов.
enum class CountForm { One, Few, Many };
CountForm RussianForm(long long count);

// The translation of a term whose words go with a number: the table has TERM_one, TERM_few and TERM_many, and TERM for
// those of them that read alike. In English one thing is "one", everything else is "many".
std::string CountedWord(const std::string& term, long long count);

// The count whose words an amount takes: with a fraction those of 2, as in "1.50 crystals" and «5,50 кристалла».
long long CountFor(const Decimal& amount);

}  // namespace engine
