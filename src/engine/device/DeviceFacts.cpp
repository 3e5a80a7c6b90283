#include "engine/device/DeviceFacts.h"

#include <sys/utsname.h>
#include <unistd.h>

#include <fstream>
#include <random>
#include <thread>

#include "engine/files/Files.h"

namespace engine {
namespace {

std::string FirstLine(const char* file) {
  std::ifstream stream(file);
  std::string line;
  std::getline(stream, line);
  return line;
}

std::string SystemName() {
  std::ifstream stream("/etc/os-release");
  for (std::string line; std::getline(stream, line);)
    if (line.starts_with("PRETTY_NAME=")) {
      std::erase(line, '"');
      return line.substr(12);
    }
  return "Linux";
}

// The machine's own number where it has one, else a number kept with the player's files.
std::string MachineId() {
  if (std::string id = FirstLine("/etc/machine-id"); !id.empty()) return id;
  auto file = UserFolder() / "machine-id";
  if (auto id = ReadFile(file); id && !id->empty()) return *id;
  std::random_device random;
  std::string id;
  for (int i = 0; i < 4; ++i) id += std::to_string(random()) + ".";
  WriteFile(file, id);
  return id;
}

DeviceFacts Read() {
  DeviceFacts facts;
  utsname kernel{};
  uname(&kernel);
  facts.id = HashText("marquell " + MachineId()).substr(0, 32);
  facts.model = FirstLine("/sys/class/dmi/id/product_name");
  if (facts.model.empty()) facts.model = "PC";
  facts.system = SystemName() + " " + kernel.release;
  facts.architecture = kernel.machine;
  facts.memoryMb = static_cast<int>(sysconf(_SC_PHYS_PAGES) / 1024 * sysconf(_SC_PAGESIZE) / 1024);
  facts.cores = std::max(1, static_cast<int>(std::thread::hardware_concurrency()));
  return facts;
}

}  // namespace

const DeviceFacts& DeviceFacts::Instance() {
  static const DeviceFacts facts = Read();
  return facts;
}

size_t DeviceFacts::UsedMemory() {
  size_t total = 0, resident = 0;
  std::ifstream("/proc/self/statm") >> total >> resident;
  return resident * static_cast<size_t>(sysconf(_SC_PAGESIZE));
}

}  // namespace engine
