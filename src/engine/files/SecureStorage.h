#pragma once
#include <chrono>
#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "engine/Layers.h"

namespace engine {

// Where secrets outlast the client: the desktop's key store, or one that a test brings. It works on a thread of its
// own, and may take for ever: it can be locked and wait for its owner's password, or hang.
class IKeyStore {
 public:
  using Values = std::map<std::string, std::string>;
  virtual ~IKeyStore() = default;
  virtual std::optional<Values> ReadAll() = 0;                               // nothing: it doesn't let anybody read
  virtual bool Write(const std::string& key, const std::string& value) = 0;  // true: it surely holds it
  virtual bool Erase(const std::string& key) = 0;                            // true: it surely holds it no longer
  virtual bool IsAskingOwner() const = 0;                                    // for his password; any thread
  virtual void LetAskAgain() {}  // though he has cancelled such a question: somebody signs in; any thread
  virtual void Cancel() = 0;     // what it does now, and all later; any thread
};

// Tokens and the like. They live in the desktop's key store; where there is none they are kept in memory only, and are
// gone at the next start. They are never written to a file of ours.
//
// The key store may be locked or silent just when a secret is deleted or replaced. What it then still holds must not
// count at the next start, which would let somebody else into the player's account. So the names of such secrets stand
// in a file of ours until the store has confirmed the change, and a start that finds a name there deletes the secret.
class SecureStorage {
 public:
  static SecureStorage& Shared();
  static inline SecureStorage* InPlace = nullptr;  // of the shared one: for tests
  explicit SecureStorage(double timeout = 3);      // seconds that the key store has for an answer
  SecureStorage(std::unique_ptr<IKeyStore> store, double timeout);
  ~SecureStorage();  // what was set reaches the key store first, if that answers within a moment

  bool IsOpen();  // false: it is late, or asks its owner for his password, and nobody knows yet what it holds
  std::string Get(const std::string& key) const;  // empty when unknown
  // Whether what has been set is still there at the next start. Nothing: the key store hasn't said yet, and may be
  // asking for a password.
  std::optional<bool> Lasts() const;
  // Its owner was asked for his password, and didn't give it. What is set or deleted now is a guest's, and leaves his
  // own alone, until somebody signs in (`Disown`).
  bool IsLocked() const { return isLocked; }
  void Set(const std::string& key, std::string value);
  void Delete(const std::string& key);
  void DeleteAll();
  // What the key store holds under this name is somebody else's from now on, also if it hasn't been read yet. The next
  // `Set` replaces it.
  void Disown(const std::string& key);
  static std::filesystem::path DisownedFile();  // which must outlive whatever else is cleared

 private:
  struct Keeper;
  class Disowned;
  void LetGo();  // of the key store
  std::map<std::string, std::string> values;
  std::shared_ptr<Disowned> disowned;                       // a store that doesn't let go may still know it
  std::unique_ptr<Keeper> keeper;                           // none without a key store
  std::shared_ptr<std::optional<IKeyStore::Values>> found;  // until it has been looked at
  const std::chrono::steady_clock::time_point begun = std::chrono::steady_clock::now();
  bool hasAsked = false;  // him for his password
  bool isLocked = false;
};

}  // namespace engine
