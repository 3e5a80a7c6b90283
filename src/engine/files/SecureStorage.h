#pragma once
#include <map>
#include <memory>
#include <string>

#include "engine/Layers.h"

namespace engine {

// Tokens and the like. They live in the desktop's key store; where there is none they are kept in memory only, and are
// gone at the next start. They are never written to a file of ours.
class SecureStorage {
 public:
  static SecureStorage& Shared();
  explicit SecureStorage(double timeout = 3);  // seconds that the key store has for an answer
  ~SecureStorage();  // what was set reaches the key store first, if that answers within a moment

  std::string Get(const std::string& key) const;  // empty when unknown
  void Set(const std::string& key, std::string value);
  void Delete(const std::string& key);
  void DeleteAll();

 private:
  struct Keeper;
  std::map<std::string, std::string> values;
  std::unique_ptr<Keeper> keeper;  // none without a key store
};

}  // namespace engine
