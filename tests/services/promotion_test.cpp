// Tests of the page that promotes another game.
#include "../engine/world.h"
#include "../folder.h"
#include "core/root/binder.h"
#include "engine/device/application.h"
#include "platform/storage/key_value_storage.h"
#include "services/promotion/cross_promotion.h"

namespace {
struct Promotion : testing::Test, World {
  TestHome home;
  std::string answer, asked;
  online::Transport transport{[this](const HttpRequest& request, const online::Reply& reply) {
    asked = request.address;
    reply({.status = 200, .headers = {}, .body = answer, .error = {}});
  }};

  Service::CrossPromo& start(const std::string& text, const char* site = "https://maker.invalid") {
    answer = text;
    asked.clear();
    auto& promotion = make<Service::CrossPromo>(transport, site);
    for (int i = 0; i < 5; ++i) {
      transport.update();
      frames(1);
    }
    return promotion;
  }
  static int lastSeen() {
    return platform::KeyValueStorage::Instance().TryGetValue<int32_t>("xp:li").value_or(0);
  }
};
}  // namespace

TEST_F(Promotion, CountsAsSeenOnceItIsClosed) {
  clock.utc = 5000;
  auto& shown = start(R"({"ResponseObject":{"url":"https://maker.invalid/a","id":"12"}})");
  EXPECT_NE(asked.find("&last_id=0&"), asked.npos) << asked;
  EXPECT_NE(asked.find("&seconds_since_last=5000&"), asked.npos) << asked;
  EXPECT_TRUE(shown.Ready());
  EXPECT_EQ(lastSeen(), 0);
  EXPECT_EQ(App::Binder::BackKey.press(), App::BackKeyAnswer::Hidden);
  EXPECT_FALSE(shown.Ready());
  EXPECT_EQ(lastSeen(), 12);
  EXPECT_EQ(App::Binder::BackKey.press(), App::BackKeyAnswer::NotMine);
}

TEST_F(Promotion, IsNotReadyIfTheAnswerIsInvalid) {
  for (const char* wrong : {"", "[]", "{}", R"({"ResponseObject":{"id":3}})",
                            R"({"ResponseObject":{"url":"file:///etc/passwd","id":3}})"}) {
    EXPECT_FALSE(start(wrong).Ready()) << wrong;
    EXPECT_FALSE(asked.empty());
  }
  start("{}", "");
  EXPECT_EQ(asked, "") << "without a URL, no request may be sent";
}
