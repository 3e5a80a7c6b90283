#pragma once
#include <filesystem>
#include <future>
#include <map>
#include <string>

#include "engine/data/Field.h"

namespace engine {

// What players download whole: a game, its animations, a special skin.
struct Package {
  std::string version = field("version");  // the same files have the same
  std::string sha256 = field("sha256");    // of the archive
  double size = field("size");             // of the archive, in bytes

  std::string ArchiveOf(const std::string& name) const { return name + "-" + version + ".zip"; }
};

// Which packages there are, and which of them lie on this machine, each in a folder of its own. A client that has no
// packages.json among its assets brings everything along, and knows none.
//
// An open package is a folder of assets like any other until the client ends: a newer one takes its place at the next
// start.
class Packages {
 public:
  Packages();  // throws away what another version of the client has left and this one can't use

  const std::string& ListFile() const { return shipped.file; }  // by which the content server tells of newer ones
  bool TakeList(const std::string& text);                       // from there; false: it is none for this client
  const Package* Find(const std::string& name) const;           // the newest

  bool IsHere(const std::string& name) const;  // the newest, or one that is open, with all its files
  bool Open(const std::string& name);          // likewise; false: it isn't here
  bool OpenOlder(const std::string& name);
  struct Unpacked {
    std::string error;    // empty once the package is here
    bool isFull = false;  // it is what it should be, and this machine couldn't store it
  };
  std::future<Unpacked> Unpack(const std::string& name, std::string archive) const;  // beside the frames

  static std::filesystem::path Folder();

 private:
  struct List {
    std::string file = field("list");
    std::map<std::string, Package> packages = field("packages");
  };
  static List Read(const std::string& text);
  static Unpacked UnpackInto(const std::filesystem::path& folder, const Package& package, const std::string& archive);
  void DropUseless() const;
  List shipped, newest;
};

}  // namespace engine
