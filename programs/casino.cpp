// The local casino as a program: answers the client on this machine until it is interrupted.
#include "standin/Casino.h"

#include <csignal>
#include <cstdio>
#include <cstdlib>

#include "engine/base/Text.h"
#include "standin/Games.h"

namespace {

// Read prints this for --help. It is written by hand, so an option added there has to be added
// here too.
constexpr const char* help = R"(casino [OPTION...]   a small casino on 127.0.0.1 for the client to play against

  --port N         listen there (default: 8080; 0 takes a free port)
  --member         the player is signed in (default: a demo player)
  --balance SUM    what the purse holds at the start (default: 1000.00)
  --seed N         the same seed plays the same rounds (default: from the clock)
  --token-life S   seconds until an access token expires (default: 120)
  --rotate         a refresh token serves once
  --scene NAME     answers from standin/answers/scenes/NAME.json
  --memory FILE    what its players have done is kept there for the next time
  --answers DIR    folder of answer files
  --games DIR      folder of games
  --measure GAME   plays many rounds of a game and says what they return, and what to change to reach 95 %
  --record GAME TEXT   writes a round whose answer holds this text ('"fs_win":10') as an answer file

While it runs, POST JSON to /casino/next:
  {"game": "brellow", "answer": "free-spins"}                      the next plays come from that answer file
  {"game": "brellow", "answer": {"output": {...}}}                 the next play gets this one
  {"route": "POST /api/v2/brellow/play", "word": "SERVER_ERROR"}   the next such request is refused
  also: "status", "body", "delay" (ms), "line" ("cut", "silence", "dropped"), "bytes", "lost", "times"
To /casino/turn: {"seconds": 86400}                                its clock goes forward by a day
To /casino/heal, nothing: what was to go wrong is forgotten. To /casino/expire: every access token has run out
)";

// Turns an unknown id into an error that main prints, before any round is played.
void Need(const standin::Games& games, const std::string& id) {
  if (!games.Has(id)) throw std::runtime_error("there is no game " + id);
}

void Measure(const standin::Options& options, const std::string& id) {
  standin::Games games(options.games, options.seed);
  Need(games, id);
  auto figures = games.Measure(id, 300'000);
  // The shares become percent, and rates are turned round: a win in 0.25 of all rounds is told as
  // one every 4.0.
  std::printf(
      "return %.2f %%, of it free spins %.2f %%; a win every %.1f rounds, free spins every %.0f; best win %.0f bets\n",
      100 * figures.returned, 100 * figures.returnedFree, 1 / figures.hits, 1 / figures.series, figures.best);
  constexpr double aim = 0.95;
  // What comes back without free spins. The second piece of advice leaves this part as it is.
  double base = figures.returned - figures.returnedFree;
  // Scaling every prize scales the whole return, so a plain ratio does: at a return of 0.90 the
  // factor is 0.95 / 0.90, about 1.06.
  std::printf("for %.0f %%: all of \"pays\" times %.2f", 100 * aim, aim / figures.returned);
  // Free spins alone can close the gap only if they return something and the rest is below the
  // aim. With 0.90 in all and 0.30 of it free, they must give 0.35, which is 1.17 times as much.
  if (figures.returnedFree > 0 && aim > base)
    std::printf(", or free spins %.2f times as often or long", (aim - base) / figures.returnedFree);
  std::puts("");
}

void Record(const standin::Options& options, const std::string& id, const std::string& text) {
  standin::Games games(options.games, options.seed);
  Need(games, id);
  std::vector<standin::Json> answers = games.Record(id, text, 300'000);
  if (answers.empty()) throw std::runtime_error("no round of " + id + " holds " + text);
  std::string written;
  for (const standin::Json& answer : answers) written += (written.empty() ? "  " : ",\n  ") + answer.Write();
  // A single one is no list: games without reels answer so.
  if (answers.size() == 1) std::puts(answers.front().Write().c_str());
  else std::printf("[\n%s\n]\n", written.c_str());
}

// The name is only for the message, so that the user sees which option was wrong.
long long Whole(const std::string& name, const std::string& text) {
  if (auto number = engine::ParseWhole(text)) return *number;
  throw std::runtime_error(name + " takes a number, not " + text);
}

std::filesystem::path Folder(const std::string& text) {
  if (is_directory(std::filesystem::path(text))) return text;
  throw std::runtime_error("there is no folder " + text);
}

// Starts from defaults and lets each option overwrite its own. Options are applied in the order
// given, and if one is repeated the later value stands.
standin::Options Read(int count, char** words) {
  standin::Options options;
  options.port = 8080;
  options.seed = uint64_t(std::chrono::system_clock::now().time_since_epoch().count());
  // Flushed after each line, so that the log can be followed through a pipe as well.
  options.log = [](const std::string& line) {
    std::puts(line.c_str());
    std::fflush(stdout);
  };
  for (int i = 1; i < count; ++i) {
    std::string name = words[i];
    if (name == "--help") {
      std::fputs(help, stdout);
      std::exit(0);
    }
    // Options without a value come first. The third test then steps on to the next word, so that
    // every branch after it finds its value at words[i]; a name that is the last word ends there
    // with an error.
    if (name == "--member") options.demo = false;
    else if (name == "--rotate") options.rotateTokens = true;
    else if (++i == count) throw std::runtime_error(name + " is unknown or lacks its value; see --help");
    else if (name == "--port") options.port = static_cast<int>(Whole(name, words[i]));
    else if (name == "--balance") options.balance = words[i];
    else if (name == "--seed") options.seed = static_cast<uint64_t>(Whole(name, words[i]));
    else if (name == "--token-life") options.tokenLife = std::chrono::seconds(Whole(name, words[i]));
    else if (name == "--scene") options.scene = words[i];
    else if (name == "--memory") options.memory = words[i];
    else if (name == "--answers") options.answers = Folder(words[i]);
    else if (name == "--games") options.games = Folder(words[i]);
    else if (name == "--measure") {
      // Runs with what has been read so far and then ends the program, so --seed and --games only
      // count if they stand before it.
      Measure(options, engine::Lower(words[i]));
      std::exit(0);
    } else if (name == "--record" && i + 1 < count) {
      // This one takes two words. If the second is missing, the test above fails and the last
      // branch reports it.
      Record(options, engine::Lower(words[i]), words[i + 1]);
      std::exit(0);
    } else throw std::runtime_error(name + " is unknown or lacks its value; see --help");
  }
  return options;
}

}  // namespace

// The handler belongs to the whole body, so errors from reading the options and from opening the
// casino both end in one line and status 1.
int main(int count, char** words) try {
  sigset_t end;
  sigemptyset(&end);
  sigaddset(&end, SIGINT);
  sigaddset(&end, SIGTERM);
  pthread_sigmask(SIG_BLOCK, &end, nullptr);  // before the casino's thread starts, which inherits it

  standin::Casino casino(Read(count, words));
  std::printf("The casino is open at %s\n", casino.BaseUrl().c_str());
  std::fflush(stdout);
  int signal = 0;
  // Sleeps until one of the two signals comes. Since they are blocked, one that came earlier is
  // still pending and is taken here. The return then lets the casino's destructor run, which a
  // signal's default action would not.
  sigwait(&end, &signal);
  return 0;
} catch (const std::exception& fault) {
  std::fprintf(stderr, "casino: %s\n", fault.what());
  return 1;
}
