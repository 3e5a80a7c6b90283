#pragma once
#include <string>

#include "engine/Layers.h"

namespace core {

// A request or an answer as it may stand in logs and analytics: the values of tokens, passwords, confirmation codes and
// fingerprints, and what a player writes of himself, are stars. Goes by the keys of the text, so a text that was cut
// short, or holds JSON inside a text, is masked too.
std::string MaskSecrets(std::string_view text);
std::string ForLog(std::string_view body);      // its beginning, masked: one answer must not fill the player's log
std::string PathForLog(std::string_view path);  // of a request, without the number or address that it names
bool IsSecretKey(std::string_view key);

}  // namespace core
