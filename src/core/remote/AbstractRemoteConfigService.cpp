/*
 * Turns remote text into a number, with 0 for text that doesn't parse.
 */
#include "core/remote/AbstractRemoteConfigService.h"

#include "engine/base/Decimal.h"
#include "engine/base/Text.h"

namespace core {
namespace {

const Component::Known<DefaultRemoteConfig> known;

}  // namespace

double AbstractRemoteConfigService::ParseNumber(const std::string& text) const {
  // The commas go before parsing, so "1,250" is read as 1250.
  auto number = Decimal::Parse(Replace(Trim(text), ",", ""));
  return number ? number->ToDouble() : 0;
}

}  // namespace core
