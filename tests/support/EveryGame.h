#pragma once
#include <gtest/gtest.h>

#include <ostream>
#include <string>
#include <utility>
#include <vector>

// What every game must stand. A game joins from a file of its own in tests/games/NAME, which needs no more than this
// header.

// A thousand rounds, refusals at any moment, and answers that lack something (games/EverySlotTest.cpp):
//   INSTANTIATE_TEST_SUITE_P(Vessomar, EverySlot, testing::Values("Vessomar"));
struct EverySlot : testing::TestWithParam<const char*> {};

// A player may leave in the middle of a feature and come back into it (games/FeatureLeavingTest.cpp):
//   INSTANTIATE_TEST_SUITE_P(Vessomar, FeatureLeaving, testing::Values(Feature{"Vessomar", "respins", 24}), NameOfFeature);
struct Feature {
  const char *game, *answer;
  float seconds;  // it takes about as long
};
struct FeatureLeaving : testing::TestWithParam<Feature> {};
std::string NameOfFeature(const testing::TestParamInfo<Feature>& info);

// The road of a feature's first round, and in the end the win and the window of its last
// (games/FeatureAnswersTest.cpp):
//   INSTANTIATE_TEST_SUITE_P(Lunvarro, FeatureAnswers, testing::Values(Answers{"Lunvarro", {{"lose", "Stop Reset "}}}));
struct Answers {
  const char* game;
  std::vector<std::pair<const char*, std::string>> roads;  // after "Play ReceiveData ShowStopAnimation "
};
void PrintTo(const Answers& answers, std::ostream* out);
struct FeatureAnswers : testing::TestWithParam<Answers> {};
