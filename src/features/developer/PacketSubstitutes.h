#pragma once
#include <limits>
#include <string>
#include <vector>

#include "engine/base/Random.h"
#include "engine/data/Field.h"
#include "features/developer/Developer.h"

namespace features::developer {

// Prepared answers that come one after the other, with the chance that this series is dealt.
struct SubstituteVariant {
  std::string Description = field("description");
  float Chance = field("chance");
  std::vector<std::string> Values = field("values");

  bool Active() const { return packetIndex != 0; }  // in the middle of it
  const std::string& GetPacket() {
    const std::string& packet = Values[packetIndex];
    packetIndex = (packetIndex + 1) % Values.size();
    return packet;
  }

 private:
  size_t packetIndex = 0;
};

// What is dealt in place of a game's own answers. A series that has begun is dealt to its end; the last one takes
// whatever chance is left.
struct SubstitutionRule {
  std::string Game = field("game");
  std::vector<SubstituteVariant> Values = field("values");

  SubstituteVariant& GetVariant(float drawn = Random::Shared().Range(0.0f, 1.0f)) {
    if (active < Values.size() && Values[active].Active()) return Values[active];
    for (active = 0; active + 1 < Values.size(); ++active)
      if ((drawn -= Values[active].Chance) <= 0) break;
    return Values[active];
  }

 private:
  size_t active = std::numeric_limits<size_t>::max();
};

struct PacketSubstitutes {
  std::vector<SubstitutionRule> Rules = field("rules");
};

}  // namespace features::developer
