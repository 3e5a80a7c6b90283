#pragma once
#include <optional>
#include <string>
#include <vector>

#include "features/voice/VoiceConfig.h"

namespace features::voice {

// What an utterance asks for.
struct VoiceCommandContext {
  VoiceAction Action = VoiceAction::None;
  std::string MatchedPhrase;  // as it is written in the list of commands
  float Similarity = 0, ParsingAccuracy = 0;
  std::string RawText;    // all that was said
  std::string Parameter;  // and what followed the phrase
};

// Finds commands in what was heard. Whole words count, "не" means no, and whoever says "хватит" doesn't play. An
// utterance that fits two commands asks for none; one that names a bet and a start asks for the bet.
class VoiceCommandMatcher {
 public:
  void Set(const std::vector<VoiceCommandEntry>& entries);
  bool Empty() const { return phrases.empty(); }

  std::optional<VoiceCommandContext> Find(std::string_view text) const;
  // While the player still speaks: only what neither spends money nor raises the stake.
  std::optional<VoiceCommandContext> FindEarly(std::string_view text) const;

 private:
  struct Phrase {
    std::vector<std::string> words;
    std::string text;
    VoiceAction action;
    float accuracy;
  };
  struct Match {
    const Phrase* phrase;
    float similarity;
    size_t from, to;  // in words
  };
  std::vector<Match> MatchesIn(const std::vector<std::string>& words) const;
  std::vector<Phrase> phrases;
};

}  // namespace features::voice
