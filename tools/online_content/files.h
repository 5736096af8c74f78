#pragma once
#include <filesystem>
#include <string>

#include "core/util/pixels.h"
#include "engine/base/files.h"

namespace online_content {

// All of these throw when a file can't be read or written.
std::string Read(const std::filesystem::path& file);
void Write(const std::filesystem::path& file, const engine::Bytes& content);
void Write(const std::filesystem::path& file, const std::string& text);

std::string HashOf(const engine::Bytes& content);
// Of what a package holds: its own bytes depend on the zlib of the machine that made it.
std::string HashOfPackage(const engine::Bytes& package);

// What the content service says of a resource, and the resource itself.
void WriteResource(const std::string& id, const engine::Bytes& content,
                   const std::filesystem::path& to);

// The picture of a drawing, so many times as large.
core::Pixels Paint(const std::filesystem::path& drawing, float scale);

}  // namespace online_content
