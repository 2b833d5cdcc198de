#include "bench.h"
#include "engine/formats/json_records.h"
#include "engine/formats/messagepack.h"
#include "engine/formats/text.h"

namespace {
struct Ten {
  int a = 1, b = 70000;
  int64_t c = 1798050605;
  double d = 12345.678, e = 0;
  float f = 0.5f;
  bool g = true;
  FreeText h = "monster_category_3";
  std::optional<std::string> i;
  std::vector<int> j{1, 2, 3};
  FIELDS(a, b, c, d, e, f, g, h, i, j)
};
struct TwoHundred {
  std::vector<Ten> parts{20};
  FIELDS(parts)
};
}  // namespace

BENCH(Formats) {
  const TwoHundred record;
  const std::string message = toMessagePack(record), text = toJson(record).text();
  measure("write a record of 200 members as MessagePack", 10us, [&] { toMessagePack(record); });
  measure("read it", 10us, [&] { fromMessagePack<TwoHundred>(message); });
  measure("write it as JSON", 40us, [&] { toJson(record).text(); });
  measure("read it", 60us, [&] { fromJson<TwoHundred>(readJson(text)); });
  measure("fill 1,000 texts with a number and a word", 300us, [] {
    for (int i = 0; i < 1000; ++i) StringUtils::Format("{0:N0} {1} left", i * 1000, "defenders");
  });
}
