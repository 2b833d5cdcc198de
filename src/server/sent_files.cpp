#include "server/sent_files.h"

#include <algorithm>
#include <set>

#include "data/tables/remote_balancing.h"
#include "engine/formats/bytes.h"
#include "engine/formats/cryptography.h"
#include "engine/formats/json.h"
#include "engine/system/files.h"

namespace server {
namespace {
namespace fs = std::filesystem;
using Tell = std::function<void(std::string)>;
constexpr std::string_view tables = "balancing_data", texts = "localisation", catalogue = "ProductCatalogue";
constexpr uintmax_t largest = 64 << 20;  // the largest allowed size of a file, in bytes

// The kind and the version in a file name: "balancing_data" and "1.0.2" in "balancing_data-1.0.2.json".
struct NameParts {
  std::string kind, version;
};
NameParts partsOf(const fs::path& file) {
  const std::string stem = file.stem();
  const size_t dash = std::min(stem.find('-'), stem.size());
  return {stem.substr(0, dash), stem.substr(std::min(dash + 1, stem.size()))};
}

std::string problemWithName(const fs::path& file) {
  const auto [kind, version] = partsOf(file);
  if (file.extension() != ".json" || (kind != tables && kind != texts && kind != catalogue))
    return "nothing reads a file of this name; tables are called balancing_data-1.0.2.json, texts "
           "localisation-1.0.2.json";
  if (file.stem() != kind && !data::Version::read(version))
    return "'" + version + "' is no version; it takes three numbers, as 1.0.2";
  return "";
}

class Choice {
 public:
  Choice(const std::vector<fs::path>& files, const Tell& tell) : m_tell(tell) {
    for (auto& file : files) {
      if (const auto problem = problemWithName(file); !problem.empty())
        tell(file.filename().string() + " is not used: " + problem);
      else
        m_files.push_back(file);
    }
    std::ranges::stable_sort(m_files, std::greater(),
                             [](auto& file) { return data::Version::read(partsOf(file).version); });
  }

  SentFiles make() {
    SentFiles chosen;
    chosen.texts =
        newest(texts, [&](const SentFile& file) { chosen.content = mergeAndReportProblems(file, {}, file); });
    chosen.tables = newest(tables, [&](const SentFile& file) {
      chosen.content = mergeAndReportProblems(file, file, chosen.texts);
    });
    chosen.catalogue =
        newest(catalogue, [](const SentFile& file) { readJson(file.bytes, "a catalogue of products"); });
    // Report new texts that no table uses. Do this after the tables are chosen, because new tables may use
    // the new texts. If files were removed meanwhile, the tables may be among them.
    if (!chosen.texts.name.empty() && !m_areFilesGone) {
      for (auto& slip : data::warningsAboutUnusedTexts(resources(), *chosen.content))
        m_tell(chosen.texts.name + ": " + slip);
    }
    return chosen;
  }

 private:
  // Returns the newest file of this kind that `use` accepts without throwing; an empty SentFile if there is
  // none.
  SentFile newest(std::string_view kind, const std::function<void(const SentFile&)>& use) {
    for (auto& path : m_files) {
      if (partsOf(path).kind != kind) continue;
      try {
        if (fs::file_size(path) > largest)
          throw std::runtime_error("it is larger than 64 MB, which no game accepts");
        SentFile file{.name = path.filename(), .version = partsOf(path).version, .bytes = readFile(path)};
        // The file can be empty if copying it was interrupted.
        if (file.bytes.empty()) throw std::runtime_error("it is empty");
        use(file);
        file.hash = toHex(rawSha256(file.bytes));
        file.crc = crc32(file.bytes);
        return file;
      } catch (const std::exception& error) {
        // The operator may have removed the file since the folder was listed. That is no problem to report.
        std::error_code ignored;
        if (fs::status(path, ignored).type() == fs::file_type::not_found)
          m_areFilesGone = true;
        else
          m_tell(path.filename().string() + " is not used: " + error.what());
      }
    }
    return {};
  }

  std::shared_ptr<Resources> mergeAndReportProblems(const SentFile& judged, const SentFile& tables,
                                                    const SentFile& texts) {
    return data::mergeContent(resources(), {tables.bytes, texts.bytes}, [&](const std::string& remark) {
      if (m_told.insert(remark).second) m_tell(judged.name + ": " + remark);
    });
  }

  const Tell& m_tell;
  std::vector<fs::path> m_files;  // paths of the files with valid names, the newest version first
  // Problems that have been reported already. Files are read more than once, and have the same problems each
  // time.
  std::set<std::string> m_told;
  bool m_areFilesGone = false;  // whether a file was removed before it could be read
};
}  // namespace

SentFiles findNewestDownloads(const fs::path& folder, const Tell& tell) {
  return Choice(filesIn(folder), tell).make();
}

std::vector<std::string> problemsWithDownloads(const fs::path& path) {
  std::vector<std::string> problems;
  const bool isFolder = fs::is_directory(path);
  auto files = filesIn(isFolder ? path : fs::absolute(path).parent_path());
  if (!isFolder && !fs::is_regular_file(path)) throw std::runtime_error("there is no " + path.string());
  if (!isFolder) {
    std::erase_if(files, [&](auto& other) {
      return other.filename() != path.filename() &&
             (partsOf(other).kind == partsOf(path).kind || !problemWithName(other).empty());
    });
  }
  Choice(files, [&](const std::string& line) {
    if (isFolder || line.starts_with(path.filename().string())) problems.push_back(line);
  }).make();
  return problems;
}
}  // namespace server
