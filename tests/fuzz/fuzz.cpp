// Passes random bytes to functions that read outside input.
//
// To run it for ten minutes: build/fuzz/fuzz -max_total_time=600
//
// Input that causes a fault is written to a file. Pass that file as an argument to repeat the fault.
#include <cstdint>
#include <string>

#include "engine/content/resources.h"
#include "engine/formats/cryptography.h"
#include "engine/formats/json_records.h"
#include "engine/formats/utf8.h"
#include "engine/screens/smart_text_generator.h"
#include "online/game/message_dispatcher.h"
#include "online/platform/limited_time_event_service.h"
#include "online/platform/payload.h"
#include "online/platform/user.h"
#include "online/requests.h"
#include "platform/storage/entries.h"
#include "server/http_reader.h"
#include "services/accounts/cloud_profile.h"

namespace {
const std::string key = "elevenbytes";

void journal(const std::string& bytes) {
  platform::readJournal(bytes, key, [](const platform::Command&) {});
}

// Reads the bytes as a signed record. Random bytes hardly ever have a valid signature, so this function adds
// one.
void signedRecord(const std::string& bytes) {
  const std::string record = "&" + bytes + "@12345678";
  const std::string hash = rawHmacSha1(key, record + std::string(4, '\0'));
  platform::ListValue list(nullptr, "list", {1, 2});
  platform::DictionaryValue dictionary(nullptr, "dictionary", {{"a", 1}});
  platform::readJournal(platform::journalHeader() + record + "#" + hash + "\n", key,
                        [&](const platform::Command& command) {
                          try {
                            list.apply(command);
                            dictionary.apply(command);
                            for (auto& argument : command.Arguments) {
                              argument.to<std::string>();
                              argument.to<platform::Decimal>().rounded();
                              argument.to<int>();
                            }
                          } catch (const std::exception&) {
                          }
                        });
}

void json(const std::string& bytes) {
  try {
    const Json value = readJson(bytes);
    if (readJson(value.text()) != value && value.text() != readJson(value.text()).text()) __builtin_trap();
    backend::readUser(value);
    backend::readPayload(value);
    backend::readLimitedTimeEvent(value);
    Service::CloudProfile().SetProfileData(bytes, 1);
  } catch (const std::runtime_error&) {
  }
}

// Reads the bytes as an answer of the server. Writing a record and reading it again must not change it.
void packets(const std::string& bytes) {
  static const online::MessageDispatcher news;
  try {
    for (const online::RawPacket& packet : online::readPackets(bytes)) {
      news.prepareEvent(packet);
      // Read each packet as the answer to a login, because that is the largest record.
      const auto login = fromMessagePack<online::LoginResponseData>(packet.record);
      const std::string written = toMessagePack(login);
      if (toMessagePack(fromMessagePack<online::LoginResponseData>(written)) != written) __builtin_trap();
    }
  } catch (const std::runtime_error&) {
  }
}

// Reads the bytes as `Unsaved`, a profile that a login sends. Writing and reading must not change it.
void unsaved(const std::string& bytes) {
  try {
    const std::string written = toJson(fromJson<online::requests::Unsaved>(readJson(bytes))).text();
    if (toJson(fromJson<online::requests::Unsaved>(readJson(written))).text() != written) __builtin_trap();
  } catch (const std::runtime_error&) {
  }
}

// Reads the bytes in one piece and in two. The result must be the same: the network can split requests
// anywhere.
void http(const std::string& bytes) {
  const auto read = [&](size_t cut) {
    server::HttpReader reader;
    std::string requests;
    for (const auto& part : {bytes.substr(0, cut), bytes.substr(cut)}) {
      reader.add(part);
      while (const auto request = reader.next())
        requests += request->method + request->address + request->body + "|";
    }
    return requests + std::to_string(reader.error());
  };
  if (read(0) != read(bytes.size() / 2)) __builtin_trap();
}

// Reads the bytes in the notation of content files. Servers can send such files, too.
void notation(const std::string& bytes) {
  try {
    const Resources sent(Resources(), {{"Sent", bytes}});
    sent.lines("Sent");
  } catch (const std::runtime_error&) {
  }
}

// Lays out the bytes as a text with tags. Such texts can come from players and servers.
void text(const std::string& bytes) {
  SmartTextGenerator shaped;
  shaped.shape(replaceInvalidUtf8(bytes), textStyle("note"), true);
  shaped.lines(30, 300);
}
}  // namespace

extern "C" int LLVMFuzzerInitialize(int*, char***) {
  loadStyle();
  return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  if (size == 0) return 0;
  const std::string bytes(data + 1, data + size);
  constexpr void (*readers[])(const std::string&) = {journal, signedRecord, json, packets,
                                                     http,    notation,     text, unsaved};
  readers[data[0] % std::size(readers)](bytes);
  return 0;
}
