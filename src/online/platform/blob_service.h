#pragma once
#include <optional>
#include <vector>

#include "online/platform/aws_services.h"

namespace backend {
struct BlobDescription {
  FreeText Path;
  int ID = 0;
  FIELDS(Path, ID)
};

// Manages the large files that the account has in the cloud: gets a place for a new file from the server, and
// lists or deletes files. The caller gives each file a type, a text by which it can list and delete files
// later. All functions fail at once if nobody is logged in. Nothing in the game uses this yet.
class BlobService {
 public:
  using Blobs = std::vector<BlobDescription>;
  explicit BlobService(TrivaneManager& manager) : m_manager(manager) {}

  online::AsyncOperation<BlobDescription> GetNewBlob(const std::string& type, const CognitoAuthDetails&);
  online::AsyncOperation<Blobs> GetBlobs(const std::string& type = {});  // an empty type: all files
  // Deletes all files of this type, or only `specificIds`, but never `excludedIds`. An empty list of
  // `specificIds` deletes nothing.
  online::AsyncOperation<> DeleteBlobs(const std::string& type,
                                       const std::optional<std::vector<int>>& specificIds = {},
                                       const std::vector<int>& excludedIds = {});

 private:
  TrivaneManager& m_manager;
};
}  // namespace backend
