#include <fstream>

#include "services/audio/StarterTracks.h"
#include "standin/Answers.h"
#include "support/SlotTable.h"

// A moment that has neither a track nor a clip is silent, and only the log says so.
namespace {

// And the file that plays each; one that is put together ends with "+".
using Names = std::map<std::string, std::string>;

std::string FirstArgument(const std::string& code, size_t begin) {
  int depth = 0;
  for (size_t at = begin; at < code.size(); ++at) {
    if (code[at] == '"') at = code.find('"', at + 1);
    else if (code[at] == '(' || code[at] == '{') ++depth;
    else if ((code[at] == ')' || code[at] == '}') && depth-- == 0) return code.substr(begin, at - begin);
    else if ((code[at] == ',' && depth == 0) || code[at] == ';') return code.substr(begin, at - begin);
  }
  return "";
}

void ReadExpression(const std::string& code, const std::string& file, Names& names) {
  std::string whole;
  bool isJoined = code.find(" + ") != code.npos;
  if (isJoined && code.find(" + ") < code.find('"')) return;  // nobody knows how it begins
  for (size_t begin = code.find('"'), end; begin != code.npos; begin = code.find('"', end + 1)) {
    end = code.find('"', begin + 1);
    std::string text = code.substr(begin + 1, end - begin - 1);
    bool isCompared = begin > 2 && code.substr(begin - 3, 2) == "==";
    if (isJoined) whole += text;
    else if (!text.empty() && !isCompared) names.emplace(text, file);
  }
  if (!whole.empty()) names.emplace(whole + "+", file);
}

void ReadCode(const std::filesystem::path& folder, const std::vector<std::string>& calls, Names& names) {
  std::error_code none;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, none)) {
    if (!entry.is_regular_file()) continue;
    std::ifstream stream(entry.path());
    std::string code(std::istreambuf_iterator<char>(stream), {});
    for (const std::string& call : calls)
      for (size_t at = code.find(call); at != code.npos; at = code.find(call, at + 1))
        ReadExpression(FirstArgument(code, at + call.size()), entry.path().filename(), names);
    for (const char* rule : {"::LineSound(const ", "string LineSound(const ", "string SoundFor(const "})
      if (size_t at = code.find(rule); at != code.npos) {
        const std::string body = code.substr(at, std::min(code.find("\n}", at), code.find("\n  }", at)) - at);
        for (at = body.find("return "); at != body.npos; at = body.find("return ", at + 1))
          ReadExpression(FirstArgument(body, at + 7), entry.path().filename(), names);
      }
  }
}

void ReadData(const Json& data, const std::string& file, Names& names) {
  for (const auto& [key, value] : data.Entries()) {
    std::string lower = engine::Lower(key);
    if (value.IsText() && !value.Text().empty() && (lower.ends_with("sound") || lower.ends_with("music")) &&
        value.Text().find_first_of(":/") == std::string::npos && !value.Text().starts_with('{'))
      names.emplace(value.Text(), file);
    ReadData(value, file, names);
  }
  for (const Json& one : data.Items()) ReadData(one, file, names);
}

void ReadData(const std::filesystem::path& folder, Names& names) {
  std::error_code none;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, none))
    if (entry.path().extension() == ".json" && entry.path().parent_path().filename() != "answers")
      ReadData(standin::ReadJsonFile(entry.path()), entry.path().filename(), names);
}

const std::set<std::string>& Tracks() {
  static const auto all = [] {
    std::set<std::string> names;
    for (const auto& entry : std::filesystem::directory_iterator(AssetRoot() / "sounds")) {
      if (entry.path().extension() != ".json") continue;
      const Json file = standin::ReadJsonFile(entry.path());
      for (const Json& track : file["audioClips"].Items()) names.insert(track["nameId"].Text());
    }
    return names;
  }();
  return all;
}

bool HasTrack(const std::string& name) {
  std::string begin = name.substr(0, name.find_first_of("{+"));
  auto track = Tracks().lower_bound(begin);
  return track != Tracks().end() && (begin != name ? track->starts_with(begin) : *track == begin);
}

bool IsHeard(const SlotSounds& sounds, const std::string& name) {
  std::string moment = name.ends_with('+') ? name.substr(0, name.size() - 1) + "1" : name;
  const std::string own = sounds.names[name].Text(name);
  return sounds.Knows(moment) || HasTrack(sounds.prefix + own) || HasTrack(own);
}

}  // namespace

TEST_P(EverySlot, IsHeardWhateverItPlays) {
  std::string id = engine::Lower(GetParam());
  Names names;
  ReadCode(ProjectHome() / "src/games" / id,
           {"PlaySound(", "usic().Play(", "usic->Play(", "ounds().Play(", "ounds.Play(", "PlayOver(",
            "PlaySoundOnNewLayer("},
           names);
  ReadData(AssetRoot() / "games" / id, names);
  const SlotSounds sounds = ReadRecord<GameSounds>(ReadDataFile("games/" + id + "/game.json").value_or(Json())).sounds;
  for (const SlotSounds::Line& line : sounds.lines) names.emplace(line.name, "game.json");
  for (const auto& [usual, own] : sounds.freeSpins.Entries()) names.emplace(own.Text(), "game.json");
  for (const auto& [name, file] : names) EXPECT_TRUE(IsHeard(sounds, name) || HasTrack(name)) << name << " in " << file;
}

TEST(Pages, AreHeardWhateverTheyPlay) {
  Names names;
  for (const char* room : {"features", "lobby", "shell", "play", "games/orvenna"})
    ReadCode(ProjectHome() / "src" / room, {"PlaySound(", "PlaySoundOnNewLayer("}, names);
  for (const char* room : {"wheels", "jackpots", "payments"})
    ReadCode(ProjectHome() / "src/features" / room, {" Play("}, names);
  for (const char* room : {"features", "lobby", "shell", "play", "popups"}) ReadData(AssetRoot() / room, names);
  for (const auto& [name, file] : names) EXPECT_TRUE(HasTrack(name)) << name << " in " << file;
}

// What all games share is asked for by the kit itself.
TEST(SlotsKit, IsHeardWhateverItPlays) {
  Names names;
  ReadCode(ProjectHome() / "src/slots/kit", {"PlaySound(", "ounds.Play(", "PlayMusic("}, names);
  for (const auto& [name, file] : names) EXPECT_TRUE(Default<SlotSounds>().Knows(name)) << name << " in " << file;
}

// A number chooses the clip of a row, goes on above it, or lifts the only clip there is.
TEST(StarterTracks, CountByTheNumberOfTheirMoment) {
  auto heard = [](const char* clip, const char* moment) {
    auto track = services::MakeStarterTrack(clip, moment, "Vessomar");
    return track->Clip().Name() + " " + Json(std::round(track->Pitch() * 100)).Text();
  };
  EXPECT_EQ(heard("prize", "Prize_3"), "Vessomar/prize_3 100");
  EXPECT_EQ(heard("prize", "Prize_8"), "Vessomar/prize_6 126");
  EXPECT_EQ(heard("whoosh", "Fly_1"), "Vessomar/whoosh 100");
  EXPECT_EQ(heard("whoosh", "Fly_5"), "Vessomar/whoosh 168");
  EXPECT_EQ(heard("whoosh-12", "Fly"), "Vessomar/whoosh 50");
  EXPECT_EQ(heard("line", "Winline_5"), "Vessomar/line 100");
  EXPECT_EQ(services::RowOf("Prize_{1}") + services::RowOf("Jar_4") + services::RowOf("Wild"), "PrizeJarWild");
}
