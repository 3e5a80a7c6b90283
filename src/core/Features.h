#pragma once
#include <vector>

#include "engine/data/Json.h"

namespace core {

// What the features bring along: assets/features/NAME/Feature.json lists it by the place where it belongs, and the
// house keeps no list of features. docs/features.md names the places.
//
//   {"managers": [{"is": "VipManager"}], "pages": [{"from": "features/vip/Page"}],
//    "popups": ["features/vip/EndTrialBets"]}
//
// With "forDevelopers": true it stays out of builds for players, with "notIn": ["Nigeria"] out of markets whose casino
// has no addresses for it.
//
// A template opens a place with {"grow": {"by": "Features", "of": "menu", "among": [...]}}: objects and components grow
// there, among those of the house. An entry of the same name takes the place of the house's own; one with "after"
// stands behind the entry that it names.
std::vector<Json> FeatureEntries(std::string_view place);

}  // namespace core
