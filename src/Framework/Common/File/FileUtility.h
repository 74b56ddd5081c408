// Files, folders, and the locations that the game's data name them by: "stream://Config/a.json".
//
// Failures of the file system reach the caller. A path of a shipped file also finds one that the build has made.
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Routine.h"

namespace FileUtility {
constexpr std::string_view SchemeSeparator = "://";
constexpr std::string_view FileUrlPrefix = "file:///";

// The four roots, each with a "/" at its end.
std::string DataDir();        // what the program reads only
std::string StreamDir();      // raw data: tables, scripts
std::string PersistentDir();  // what it keeps
std::string TempDir();        // what may vanish

// The root that a scheme stands for, told by its first letter (data, stream, persistent, temp); empty for any other.
std::string GetSchemeRoot(std::string_view location);
// What the asset loader asks for: any location as an address.
std::string ToUrl(std::string_view location);
bool IsUrl(std::string_view path);
bool IsFileUrl(std::string_view path);
std::string ToFileUrl(std::string_view path);
std::string StripScheme(std::string_view location);
// The address and the name of the thing inside it. A `dir` that ends in "/" holds separate files, so there is no name
// inside.
struct AssetAddress {
  std::string location, name;
};
AssetAddress SplitAssetUrl(std::string_view name, std::string_view dir);

bool FileExists(const std::string& path);
bool DirExists(const std::string& path);
// The folder when it had to be made, else empty.
std::string EnsureDir(const std::string& path);
void DeleteDir(const std::string& path, bool recursive = false);
void DeleteFile(const std::string& path);
std::string CombinePath(const std::string& a, const std::string& b);
std::string GetFileName(const std::string& path);
std::string GetFileNameWithoutExtension(const std::string& path);
std::string GetDirectoryName(const std::string& path);

std::string ReadBytes(const std::string& path);
std::string ReadText(const std::string& path);
std::string DecodeText(std::string bytes);  // without the byte-order mark, and as it says
std::vector<std::string> ReadLines(const std::string& path);
// The same without standing still, for any location that the asset loader knows. The receiver gets what has come.
Routine LoadBytes(std::string location, std::function<void(const std::string&)> receiver);
void WriteBytes(const std::string& path, std::string_view bytes);
void WriteText(const std::string& path, std::string_view text);
void WriteLines(const std::string& path, const std::vector<std::string>& lines);

// Full paths, sorted. The pattern knows * and ?.
std::vector<std::string> GetFiles(const std::string& folder, bool withSubfolders = false);
std::vector<std::string> GetFiles(const std::string& folder, const std::string& pattern, bool withSubfolders);
std::vector<std::string> GetDirs(const std::string& folder);  // none when there is no such folder

void CopyFile(const std::string& from, const std::string& to, bool overwrite);
// Both replace what stands there. Without `from`, a file stays where it is and a folder is made empty.
void MoveFile(const std::string& from, const std::string& to);
void MoveDir(const std::string& from, const std::string& to);
// With all subfolders; the filter chooses files by name.
void CopyDir(const std::string& from, const std::string& to,
             const std::function<bool(const std::string&)>& filter = {});
}  // namespace FileUtility
