#pragma once
#include <functional>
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

// The casino may send commands of its own, and the recogniser only hears the words of its dictionary. Where it can hear
// none of the casino's wordings for an action, `ours` are added. Without any commands from the casino, ours are all
// there are. What can't be heard is logged.
std::vector<VoiceCommandEntry> WithHeardCommands(std::vector<VoiceCommandEntry> casinos,
                                                 const std::vector<VoiceCommandEntry>& ours,
                                                 const std::function<bool(const std::string&)>& isKnown);

// Finds commands in what was heard. Whole words count, "не" means no, and whoever says "хватит" doesn't play. Who names
// a bet and a start asks for the bet.
class VoiceCommandMatcher {
 public:
  void Set(const std::vector<VoiceCommandEntry>& entries);
  bool Empty() const { return phrases.empty(); }
  std::string PhraseFor(VoiceAction action) const;  // its first wording; empty where nothing asks for it

  // All that fit, in the order in which to try them. If one of several would play or change the bet, he gets none.
  std::vector<VoiceCommandContext> Find(std::string_view text) const;
  // While the player still speaks: only what neither spends money nor raises the stake.
  std::vector<VoiceCommandContext> FindEarly(std::string_view text) const;
  std::string BetIn(std::string_view text) const;  // what it plays or raises, and by how much; empty: it costs nothing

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
