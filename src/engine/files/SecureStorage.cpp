#include "engine/files/SecureStorage.h"

#include <libsecret/secret.h>

#include <atomic>
#include <condition_variable>
#include <cstdlib>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/base/Log.h"
#include "engine/files/Files.h"

namespace engine {
namespace {

const SecretSchema schema = {"marquell.Secret",
                             SECRET_SCHEMA_NONE,
                             {{"place", SECRET_SCHEMA_ATTRIBUTE_STRING}, {"key", SECRET_SCHEMA_ATTRIBUTE_STRING}},
                             0,
                             0,
                             0,
                             0,
                             0,
                             0,
                             0,
                             0};

// Without a session bus the library would try to start one. MARQUELL_SECRETS=memory keeps tests off the player's store.
bool HasSessionBus() {
  const char* wish = std::getenv("MARQUELL_SECRETS");
  if (wish && std::string_view(wish) == "memory") return false;
  if (const char* address = std::getenv("DBUS_SESSION_BUS_ADDRESS")) return *address;
  const char* folder = std::getenv("XDG_RUNTIME_DIR");
  std::error_code error;
  return folder && std::filesystem::exists(std::filesystem::path(folder) / "bus", error);
}

}  // namespace

// Talks to the key store on a thread of its own, one wish after the other: a store that hangs or asks its owner for a
// password never holds a frame.
struct SecureStorage::Keeper {
  using Values = std::map<std::string, std::string>;

  std::chrono::duration<double> timeout;
  std::string place = UserFolder().string();
  std::mutex guard;
  std::condition_variable woken;
  std::deque<std::function<void()>> wishes;
  bool busy = false, closing = false;
  std::atomic<bool> isLocked = false;
  GCancellable* cancel = g_cancellable_new();
  std::thread worker{[this] { Run(); }};

  explicit Keeper(double seconds) : timeout(seconds) {}

  ~Keeper() {
    bool idle = !g_cancellable_is_cancelled(cancel) && WaitUntilIdle();
    {
      std::lock_guard lock(guard);
      closing = true;
      wishes.clear();
    }
    if (!idle) g_cancellable_cancel(cancel);
    woken.notify_all();
    worker.join();
    g_object_unref(cancel);
  }

  void Add(std::function<void()> wish) {
    std::lock_guard lock(guard);
    wishes.push_back(std::move(wish));
    woken.notify_all();
  }

  bool WaitUntilIdle() {
    std::unique_lock lock(guard);
    return woken.wait_for(lock, timeout, [&] { return wishes.empty() && !busy; });
  }

  void Run() {
    std::unique_lock lock(guard);
    while (true) {
      woken.wait(lock, [&] { return closing || !wishes.empty(); });
      if (closing) return;
      auto wish = std::move(wishes.front());
      wishes.pop_front();
      busy = true;
      lock.unlock();
      wish();
      lock.lock();
      busy = false;
      woken.notify_all();
    }
  }

  // Without a question to the player, unless his secrets are there and locked: they are not absent, and what would be
  // written in their place would be the end of his sign-in.
  std::optional<Values> ReadAll(bool unlock = false) {
    GError* error = nullptr;
    GList* items =
        secret_password_search_sync(&schema,
                                    static_cast<SecretSearchFlags>(SECRET_SEARCH_ALL | SECRET_SEARCH_LOAD_SECRETS |
                                                                   (unlock ? SECRET_SEARCH_UNLOCK : 0)),
                                    cancel, &error, "place", place.c_str(), nullptr);
    if (error) {
      g_error_free(error);
      return {};
    }
    Values values;
    isLocked = false;
    for (GList* at = items; at; at = at->next) {
      auto* item = static_cast<SecretRetrievable*>(at->data);
      GHashTable* attributes = secret_retrievable_get_attributes(item);
      auto* key = static_cast<const char*>(g_hash_table_lookup(attributes, "key"));
      SecretValue* value = secret_retrievable_retrieve_secret_sync(item, cancel, nullptr);
      if (key && value && secret_value_get_text(value)) values[key] = secret_value_get_text(value);
      if (key && !value) isLocked = true;
      if (value) secret_value_unref(value);
      g_hash_table_unref(attributes);
    }
    g_list_free_full(items, g_object_unref);
    if (isLocked && !unlock) return ReadAll(true);
    if (isLocked) return {};
    return values;
  }

  void Write(const std::string& key, const std::string& value) {
    GError* error = nullptr;
    secret_password_store_sync(&schema, SECRET_COLLECTION_DEFAULT, "Marquell", value.c_str(), cancel, &error, "place",
                               place.c_str(), "key", key.c_str(), nullptr);
    if (!error) return;
    MQLogger::LogWarning(std::string("the key store refused a secret: ") + error->message);
    g_error_free(error);
  }

  void Erase(const std::string& key) {
    secret_password_clear_sync(&schema, cancel, nullptr, "place", place.c_str(), "key", key.c_str(), nullptr);
  }
};

SecureStorage& SecureStorage::Shared() {
  static SecureStorage shared;
  return shared;
}

SecureStorage::SecureStorage(double timeout) {
  if (!HasSessionBus()) return;
  keeper = std::make_unique<Keeper>(timeout);
  auto found = std::make_shared<std::optional<Keeper::Values>>();
  keeper->Add([keeper = keeper.get(), found] { *found = keeper->ReadAll(); });
  bool isAnswered = keeper->WaitUntilIdle();
  if (!isAnswered && keeper->isLocked) {  // the desktop asks for its password
    keeper->timeout = std::chrono::seconds(60);
    isAnswered = keeper->WaitUntilIdle();
    keeper->timeout = std::chrono::duration<double>(timeout);
  }
  if (isAnswered && *found) {
    values = std::move(**found);
  } else {
    MQLogger::LogWarning("no key store answers: secrets are kept in memory only");
    g_cancellable_cancel(keeper->cancel);
    keeper.reset();
  }
}

SecureStorage::~SecureStorage() = default;

std::string SecureStorage::Get(const std::string& key) const {
  auto found = values.find(key);
  return found == values.end() ? "" : found->second;
}

void SecureStorage::Set(const std::string& key, std::string value) {
  if (value.empty()) return Delete(key);
  std::string& old = values[key];
  if (old == value) return;
  old = value;
  if (keeper) keeper->Add([keeper = keeper.get(), key, value = std::move(value)] { keeper->Write(key, value); });
}

void SecureStorage::Delete(const std::string& key) {
  if (values.erase(key) && keeper) keeper->Add([keeper = keeper.get(), key] { keeper->Erase(key); });
}

void SecureStorage::DeleteAll() {
  while (!values.empty()) Delete(std::string(values.begin()->first));
}

}  // namespace engine
