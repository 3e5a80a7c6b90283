#include <gtest/gtest.h>

#include <atomic>

#include "core/ControllersManager.h"
#include "engine/base/Codes.h"
#include "engine/base/DateTime.h"
#include "engine/base/Text.h"
#include "engine/data/Csv.h"
#include "engine/files/Files.h"
#include "engine/net/Http.h"
#include "services/userlog/LogSaver.h"
#include "services/userlog/LogSender.h"
#include "services/userlog/PersonalData.h"
#include "support/BuildObject.h"
#include "support/FakePlayer.h"
#include "support/FakeRemoteConfig.h"
#include "support/Frames.h"
#include "support/TinyServer.h"

using namespace services;

TEST(PersonalData, IsHidden) {
  struct {
    const char* text;
    const char* masked;
  } rows[] = {
      {"call 375291234567, please", "call 375*********, please"},
      {"+375291234567", "+375*********"},
      {"3752912345678 a375291234567 375 291234567", "3752912345678 a375291234567 375 291234567"},
      {"a.b+c@mail.example.com.", "******@****.***."},
      {"<ann@x.by>,bob@y.org", "<******@****.***>,******@****.***"},
      {"@ a@ @b.com a@b a@b.c a@b.com1", "@ a@ @b.com a@b a@b.c a@b.com1"},
      {R"({"accessToken":"abc","bet":1})", R"({"accessToken":"***","bet":1})"},
      {R"({"data":"{\"INVITE\":{\"FULL_NAME\":\"Ann Lee\",\"CITY\":\"Riga\",\"ADDRESS\":\"Lake 5, 2\",\"BIRTH_DATE\":\"01.02.1990\",\"IMAGE_URL\":\"https://a.b/1.jpg\",\"PLUS_ONE\":\"NO\"}}"})",
       R"({"data":"{\"INVITE\":{\"FULL_NAME\":\"***\",\"CITY\":\"***\",\"ADDRESS\":\"***\",\"BIRTH_DATE\":\"***\",\"IMAGE_URL\":\"***\",\"PLUS_ONE\":\"NO\"}}"})"},
      {"", ""},
  };
  for (const auto& row : rows) EXPECT_EQ(MaskPersonalData(row.text, "375"), row.masked);
  EXPECT_EQ(MaskPersonalData("call 2348031234567, please", "234", 10), "call 234**********, please");
}

struct UserLog : testing::Test {
  World world;
  FakePlayer player;
  std::filesystem::path today = LogSaver::Folder() / ("log_" + DateTime::Now().Text("yyyy-MM-dd") + ".csv");

  Object* Add(const std::string& component) { return BuildObject("[{\"is\": \"" + component + "\"}]"); }
  std::vector<std::string> Messages() {
    std::vector<std::string> messages;
    for (const auto& row : ParseCsv(ReadFile(today).value_or("")))
      if (row.size() == 7) messages.push_back(row[5] + " " + row[6]);
    return messages;
  }
  void SetUp() override { std::filesystem::remove_all(LogSaver::Folder()); }
};

TEST_F(UserLog, KeepsTenDaysOfLinesFromEveryThread) {
  auto old = LogSaver::Folder() / "log_2020-01-01.csv", recent = LogSaver::Folder() / "log_recent.csv";
  ASSERT_TRUE(WriteFile(old, "x") && WriteFile(recent, "x"));
  std::filesystem::last_write_time(old, std::filesystem::file_time_type::clock::now() - std::chrono::hours(241));
  std::filesystem::last_write_time(recent, std::filesystem::file_time_type::clock::now() - std::chrono::hours(239));
  Add("LogSaver");
  Object* second = Add("LogSaver");
  EXPECT_FALSE(second->Get<LogSaver>());
  EXPECT_FALSE(second->IsGone());  // other managers stand there
  EXPECT_FALSE(std::filesystem::exists(old));
  EXPECT_TRUE(std::filesystem::exists(recent));

  MQLogger::Log("say \"hi\"\nto ann@x.by");
  std::thread([] { MQLogger::LogWarning("from elsewhere"); }).join();
  world.Run(1, 0.5f);
  EXPECT_FALSE(std::filesystem::exists(today));
  world.Run(3, 0.5f);
  EXPECT_EQ(Messages(), (std::vector<std::string>{"Log say \"hi\"\nto ******@****.***", "Warning from elsewhere"}));

  // While nothing can be written, nothing is lost.
  std::filesystem::remove_all(LogSaver::Folder());
  ASSERT_TRUE(WriteFile(LogSaver::Folder(), "in the way"));
  MQLogger::LogError("first");
  LogSaver::Instance()->Save();
  std::filesystem::remove(LogSaver::Folder());
  std::filesystem::create_directories(LogSaver::Folder());
  MQLogger::Log("second");
  LogSaver::Instance()->Save();
  auto messages = Messages();
  ASSERT_EQ(messages.size(), 2u);
  EXPECT_TRUE(messages[0].starts_with("Error <color=red>DEV_ERROR: first</color>\nClass:UserLogTest.cpp Line:"))
      << messages[0];
  EXPECT_EQ(messages[1], "Log second");
}

TEST_F(UserLog, IsUploadedWhenAskedAndLosesNothingElse) {
  std::string form;
  std::atomic<int> requests = 0;
  TinyServer support([&](const std::string& request) {
    if (++requests == 1) return std::string("HTTP/1.1 503 Busy\r\nContent-Length: 0\r\n\r\n");
    MQLogger::Log("while it is uploaded");
    LogSaver::Instance()->Save();
    form = request.substr(request.find("\r\n\r\n") + 4);
    return TinyServer::Ok("");
  });
  Add("LogSaver");
  MQLogger::Log("before");
  for (int run = 0; run < 2; ++run) {
    FakeRemoteConfig* remote = FakeRemoteConfig::Build();
    Add("LogSender");
    world.Step(0.01f);
    player.ModelUpdated.Raise();
    remote->Send({{"user_log_url", support.url + "/logs"}});
    world.Run(0.5f, 0.1f);
    EXPECT_EQ(requests, run) << "sent before there was a player";
    player.userId = 77;
    ASSERT_TRUE(RunUntil(world, [&] { return requests == run + 1 && Http::Shared().InFlight() == 0; }));
    player.userId = 0;
    if (run == 0) EXPECT_EQ(Messages().front(), "Log before") << "deleted though the upload failed";
    ControllersManager::Instance().RemoveAllControllers();
  }
  EXPECT_TRUE(form.starts_with("data=UEsDB")) << form.substr(0, 40);  // a zip archive
  EXPECT_TRUE(form.ends_with(".zip&userId=77")) << form.substr(form.size() - 40);
  LogSaver::Instance()->Save();
  EXPECT_EQ(Messages().front(), "Log while it is uploaded");
}
