/*
 * Copies log lines into one CSV file per day in the user's folder. A listener formats each line
 * into a shared buffer, and Save moves the buffer to the file: every few seconds, on pause, on
 * quit and on destruction. Lines that can't be written return to the buffer for the next round.
 * Old files are cleared at the start and whenever a new day's file is about to begin.
 */
#include "services/userlog/LogSaver.h"

#include <deque>
#include <fstream>
#include <mutex>

#include "core/market/CountryContainer.h"
#include "core/phone/PhoneNumber.h"
#include "engine/base/Format.h"
#include "engine/base/LogMask.h"
#include "engine/data/Csv.h"
#include "engine/device/AppLifecycle.h"
#include "engine/device/DeviceFacts.h"
#include "engine/files/Files.h"
#include "services/userlog/PersonalData.h"

namespace services {
namespace {

const Component::Known<LogSaver> known;

constexpr float saveDelay = 3;  // seconds
constexpr auto maxFileAge = std::chrono::days(10);
constexpr size_t mostLines = 20'000;  // kept while nothing can be written
// Indexed by the value of LogType, so the order must follow that enum.
constexpr std::string_view typeNames[] = {"Error", "Assert", "Warning", "Log", "Exception"};

Ref<LogSaver> instance;

void DeleteOldFiles(const std::filesystem::path& folder) {
  std::error_code error;
  auto now = std::filesystem::file_time_type::clock::now();
  std::vector<std::filesystem::directory_entry> days;
  for (const auto& entry : std::filesystem::directory_iterator(folder, error)) days.push_back(entry);
  // Entries compare by path, and the names carry year, month and day in that order, so the newest
  // day comes first.
  std::ranges::sort(days, std::greater());
  size_t newer = 0;
  for (const auto& day : days) {
    auto written = day.last_write_time(error);
    if (error) continue;
    // A file goes when it is over ten days old, dated in the future, or preceded by enough newer
    // bytes. With a limit of 10 and three files of 6, the sums before them are 0, 6 and 12, so
    // only the third goes.
    bool isOld = written + maxFileAge < now || written > now || newer >= LogSaver::mostBytes;
    newer += day.file_size(error);
    if (isOld) std::filesystem::remove(day, error);
  }
}

// An error says who wrote it; a fault of the engine where it was caught.
std::string TextOf(const LogLine& line) {
  if (line.type == LogType::Log || line.type == LogType::Warning) return line.text;
  if (line.type != LogType::Error) return line.text + "\n" + line.place;
  return Format("<color=red>DEV_ERROR: {0}</color>\nClass:{1} Line:{2} Method:{3}", line.text,
                std::filesystem::path(line.writer.file_name()).filename().string(), line.writer.line(),
                line.writer.function_name());
}

}  // namespace

// Finished lines of the file.
struct LogSaver::Buffer {
  std::vector<std::string> device;  // the columns that are always the same
  std::mutex guard;
  std::deque<std::string> lines;

  void Write(const LogLine& line) {
    std::vector<std::string> cells = {DateTime::Now().Text("dd.MM.yyyy HH:mm:ss")};
    cells.insert(cells.end(), device.begin(), device.end());
    cells.emplace_back(typeNames[static_cast<size_t>(line.type)]);
    cells.push_back(TextOf(line));
    std::string text = CsvLine(cells);
    // The text is finished before the lock is taken, which is then held only for the queue.
    std::lock_guard lock(guard);
    // At the limit the oldest line makes room for the new one.
    if (lines.size() >= mostLines) lines.pop_front();
    lines.push_back(std::move(text));
  }
  std::deque<std::string> TakeAll() {
    std::lock_guard lock(guard);
    return std::exchange(lines, {});
  }
  void PutBack(std::deque<std::string> unwritten) {
    std::lock_guard lock(guard);
    // In front, because lines that arrived during the failed write are newer.
    lines.insert(lines.begin(), std::make_move_iterator(unwritten.begin()), std::make_move_iterator(unwritten.end()));
  }
};

LogSaver* LogSaver::Instance() { return instance; }
std::filesystem::path LogSaver::Folder() { return UserFolder() / "user_logs"; }

void LogSaver::OnCreate() {
  if (instance) return Destroy();  // its object holds other managers too
  instance = this;
  const CountryData& market = CountryContainer::Current();
  const DeviceFacts& facts = DeviceFacts::Instance();
  buffer = std::make_shared<Buffer>();
  buffer->device = {market.version.appVersion, facts.id, facts.model, facts.system};
  // Set before the listener below, so that the mask is in place when the first line reaches the
  // buffer.
  MaskLog([code = market.phoneNumberOptions.internationalCode, digits = PhoneFormatHelper::KeptLength()](
              std::string_view text) { return MaskPersonalData(text, code, digits); });

  std::error_code error;
  std::filesystem::create_directories(Folder(), error);
  DeleteOldFiles(Folder());
  KeepReserve();
  // Holds the buffer itself and not the saver, so a line that comes while the saver goes away
  // still has somewhere to land.
  listener = ListenToLog([buffer = buffer](const LogLine& line) { buffer->Write(line); });
  AppLifecycle::Shared().Paused.Subscribe(this, &LogSaver::OnPause);
  AppLifecycle::Shared().Quit.Subscribe(this, &LogSaver::Save);
  SaveForever();
}

void LogSaver::OnDestroy() {
  // Listening ends first, so that the last save can take all that was collected.
  StopListeningToLog(listener);
  Save();
}

void LogSaver::OnPause(bool pause) {
  if (pause) Save();
}

Routine LogSaver::SaveForever() {
  for (;;) {
    co_await RealSeconds(saveDelay);
    Save();
  }
}

void LogSaver::Save() {
  if (!buffer || !HasReserve()) return;  // a second saver, which never began; or a full disk
  // Empties the buffer at once, so logging can go on while the file is written without the lock.
  auto lines = buffer->TakeAll();
  if (lines.empty()) return;
  // Named by the day of saving: a line from 23:59:59 that is saved after midnight stands in the
  // new day's file, with its own time in the row.
  const std::filesystem::path path = Folder() / ("log_" + DateTime::Now().Text("yyyy-MM-dd") + ".csv");
  std::error_code error;
  const bool hasBegun = std::filesystem::exists(path, error);
  // Remembered so that a failed append can be cut off again.
  const auto before = hasBegun ? std::filesystem::file_size(path, error) : 0;
  if (!hasBegun) DeleteOldFiles(Folder());  // with each new day
  std::ofstream file(path, std::ios::binary | std::ios::app);
  for (const std::string& line : lines) file << line;
  file.close();
  // Asked after closing, because only then has the stream passed on its last bytes and can tell of
  // a failure.
  if (file) return;
  std::filesystem::resize_file(path, before, error);  // half of them would take the room, and come again
  buffer->PutBack(std::move(lines));
}

}  // namespace services
