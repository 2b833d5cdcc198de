#include "../engine/world.h"
#include "../folder.h"
#include "core/files/io_util.h"

namespace {
struct PersistentStorage : testing::Test, World {
  const TestHome folder;
};
}  // namespace

TEST_F(PersistentStorage, SavesAndLoadsEncryptedAndPlainFiles) {
  EXPECT_EQ(IOUtil::LoadFromPersistentStorage("notes/a"), std::nullopt);
  EXPECT_TRUE(IOUtil::SaveToPersistentStorage("secret", "notes/a"));
  EXPECT_TRUE(IOUtil::SaveToPersistentStorage("open", "notes/b", false));
  EXPECT_EQ(IOUtil::LoadFromPersistentStorage("notes/a"), "secret");
  EXPECT_EQ(IOUtil::LoadFromPersistentStorage("notes/b", false), "open");
  EXPECT_EQ(readFile(perServerPath("notes/b")), "open");
  EXPECT_EQ(readFile(perServerPath("notes/a")).find("secret"), std::string::npos);
  EXPECT_FALSE(IOUtil::SaveToPersistentStorage("other", "notes/a", true, false));
  EXPECT_EQ(IOUtil::LoadFromPersistentStorage("notes/a"), "secret");
}

TEST_F(PersistentStorage, DoesNotLoadDamagedFiles) {
  IOUtil::SaveToPersistentStorage("secret", "a");
  std::string bytes = readFile(perServerPath("a"));
  bytes.back() ^= 1;
  writeFile(perServerPath("a"), bytes);
  EXPECT_EQ(IOUtil::LoadFromPersistentStorage("a"), std::nullopt);
  writeFile(perServerPath("folder") / "inside", "");
  EXPECT_FALSE(IOUtil::SaveToPersistentStorage("x", "folder"));
  EXPECT_EQ(loggedErrors("SaveData/a: the bytes are damaged"), 1);
  EXPECT_EQ(loggedErrors("SaveData/folder: Is a directory"), 1);
}

TEST_F(PersistentStorage, SavesImagesWithTheirSize) {
  Pixels picture(2, 1);
  picture.rgba = {1, 2, 3, 4, 5, 6, 7, 255};
  EXPECT_TRUE(IOUtil::SaveRawTextureToPersistentStorage(picture, "face"));
  const auto loaded = IOUtil::LoadRawTextureFromPersistentStorage("face");
  ASSERT_TRUE(loaded);
  EXPECT_EQ(loaded->width, 2);
  EXPECT_EQ(loaded->rgba, picture.rgba);
  IOUtil::SaveToPersistentStorage("short", "face");
  EXPECT_FALSE(IOUtil::LoadRawTextureFromPersistentStorage("face"));
  EXPECT_EQ(loggedErrors("its size is not the one in its .meta file"), 1);
}
