#pragma once
#include <deque>
#include <filesystem>
#include <functional>
#include <set>
#include <string>

#include "engine/net/Http.h"
#include "features/developer/Developer.h"

namespace features::developer {

// The files of one reskin, from a storage address or from a folder on this machine. They are put among the client's own
// pictures and sounds, under names that nothing had before, and go away with this object.
class ReskinFiles : public Owner {
 public:
  using Arrived = std::function<void(const std::string& name)>;  // as pictures or sounds are called from now on

  explicit ReskinFiles(std::string base);  // "https://host/Brellow/Reskin1" or "/home/artist/Brellow/Reskin1"
  ~ReskinFiles() override;

  // "StaticSymbols/lion". What is missing, too large or nothing of the kind is one log line.
  void WantPicture(const std::string& path, Arrived arrived) { Want({path, ".png", "pictures", std::move(arrived)}); }
  void WantSound(const std::string& path, Arrived arrived) { Want({path, ".ogg", "sounds", std::move(arrived)}); }
  bool IsDone() const { return waiting.empty() && calls.empty(); }
  void GiveUp();  // nothing more will arrive
  int Count() const { return count; }

 private:
  struct File {
    std::string path, ending, kind;
    Arrived arrived;
  };
  void Want(File file);
  void Next();
  void Clear() const;
  void Take(const File& file, const std::string& bytes, const std::string& error);

  std::string base, name;
  std::filesystem::path folder;
  std::deque<File> waiting;
  std::set<uint64_t> calls;
  int count = 0;  // that have arrived
};

}  // namespace features::developer
