#pragma once
#include <string>

#include "api/RequestInfo.h"

namespace api {

// What is put into a path in the place of "{0}", "{1}" and so on. What comes from outside cannot become another step.
struct PathStep {
  std::string text;
  PathStep(std::integral auto number) : text(std::to_string(number)) {}
  PathStep(std::string_view word) : text(EscapeUrl(word)) {}
  PathStep(const std::string& word) : PathStep(std::string_view(word)) {}
  PathStep(const char* word) : PathStep(std::string_view(word)) {}
};

using enum TypeRequest;

// Describes a request of the player who is here now, and sends nothing: `Make(GET, {"CardsList",
// "/api/v2/payments/cards"})`.
Request Make(TypeRequest type, const Route& route, std::initializer_list<PathStep> steps, const Json& body = {});
Request Make(TypeRequest type, const Route& route, const Json& body = {});

}  // namespace api
