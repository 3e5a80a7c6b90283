#include "services/audio/StarterTracks.h"
#include "standin/Answers.h"
#include "support/SlotTable.h"

// A name that neither a track nor a row of assets/sounds/starter.json knows is silent, and only the log says so.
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
  }
}

void ReadData(const Json& data, const std::string& file, Names& names) {
  for (const auto& [key, value] : data.Entries()) {
    std::string lower = engine::Lower(key);
    if (value.IsText() && (lower.ends_with("sound") || lower.ends_with("music")) &&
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

bool IsHeard(std::string name, const std::string& prefix, bool hasStarter) {
  bool isBegin = name.ends_with('+') || name.find('{') != name.npos;
  std::string begin = prefix + name.substr(0, name.find_first_of("{+"));
  if (hasStarter && services::MakeStarterTrack(prefix + name, "")) return true;
  auto track = Tracks().lower_bound(begin);
  return track != Tracks().end() && (isBegin ? track->starts_with(begin) : *track == begin);
}

}  // namespace

TEST_P(EverySlot, IsHeardWhateverItPlays) {
  std::string id = engine::Lower(GetParam());
  Names names;
  ReadCode(ProjectHome() / "src/games" / id,
           {"PlaySound(", "PlayMusic(", "ounds().Play(", "ounds.Play(", "PlayOver(", "PlaySoundOnNewLayer("}, names);
  ReadData(AssetRoot() / "games" / id, names);
  Json sounds = ReadDataFile("games/" + id + "/game.json").value_or(Json())["sounds"];
  std::string prefix = sounds["prefix"].Text();
  for (const Json& line : sounds["lines"].Items()) names.emplace(line["name"].Text(), "game.json");
  for (const auto& [usual, own] : sounds["freeSpins"].Entries()) names.emplace(own.Text(), "game.json");
  for (const auto& [name, file] : names)
    EXPECT_TRUE(IsHeard(sounds["names"][name].Text(name), prefix, true) || IsHeard(name, "", false))
        << name << " in " << file;
}

TEST(Pages, AreHeardWhateverTheyPlay) {
  Names names;
  for (const char* room : {"features", "lobby", "shell", "play", "games/orvenna"})
    ReadCode(ProjectHome() / "src" / room, {"PlaySound(", "PlaySoundOnNewLayer("}, names);
  for (const char* room : {"wheels", "jackpots", "payments"})
    ReadCode(ProjectHome() / "src/features" / room, {" Play("}, names);
  for (const char* room : {"features", "lobby", "shell", "play", "popups"}) ReadData(AssetRoot() / room, names);
  for (const auto& [name, file] : names)
    EXPECT_TRUE(IsHeard(name, "", name.starts_with("WithdrawalGame"))) << name << " in " << file;
}

// A number in a name chooses the clip of a row, or lifts the only one there is.
TEST(StarterTracks, CountByTheNumberInTheirName) {
  auto heard = [](const std::string& name) {
    auto track = services::MakeStarterTrack(name, "Vessomar");
    return track->Clip().Name() + " " + Json(std::round(track->Pitch() * 100)).Text();
  };
  EXPECT_EQ(heard("VES_Prize_3"), "Vessomar/prize_3 100");
  EXPECT_EQ(heard("VES_activator_2"), "Vessomar/prize_2 100");
  EXPECT_EQ(heard("VES_Fly_1"), "Vessomar/whoosh 100");
  EXPECT_EQ(heard("VES_Fly_5"), "Vessomar/whoosh 168");
  EXPECT_EQ(heard("VES_Fly_8"), "Vessomar/whoosh 200");
  EXPECT_EQ(heard("VES_Winline_5"), "Vessomar/line 100");
}
