/*
 * Packs and unpacks gzip data in memory with zlib. Both functions open a stream, give Run a step
 * that calls deflate or inflate, and close the stream whether or not it succeeded. The output is
 * handed on only if Run saw the end of the stream within the limit.
 */
#include "core/util/gzip.h"

#include <zlib.h>

#include <algorithm>

namespace core {
namespace {

constexpr int GzipWindow = MAX_WBITS + 16;     // 16 asks zlib for the gzip header and trailer
constexpr std::size_t LargestStep = 1u << 30;  // zlib counts in 32 bits

// Feeds the whole input through `step` and gives it room as long as it asks for more. True when the
// stream came to its end within the limit.
template <class Step>
bool Run(z_stream& stream, const engine::Bytes& input, engine::Bytes& output, std::size_t limit,
         Step step) {
  std::size_t read = 0;
  std::size_t written = 0;
  while (true) {
    if (written == output.size()) {
      if (written > limit) return false;
      // One byte more than the limit is allowed, so that content of exactly the limit can still
      // reach its end while longer content shows itself. The 1024 gets an empty buffer growing.
      output.resize(std::min(written * 2 + 1024, limit + 1));
    }
    const std::size_t offered = std::min(input.size() - read, LargestStep);
    const std::size_t room = std::min(output.size() - written, LargestStep);
    stream.next_in = const_cast<Bytef*>(input.data() + read);
    stream.avail_in = static_cast<uInt>(offered);
    stream.next_out = output.data() + written;
    stream.avail_out = static_cast<uInt>(room);
    // Once all remaining input is offered this stays true, as deflate must be called with Z_FINISH
    // until it ends.
    const int result = step(stream, read + offered == input.size());
    const std::size_t consumed = offered - stream.avail_in;
    const std::size_t produced = room - stream.avail_out;
    read += consumed;
    written += produced;
    if (result == Z_STREAM_END) {
      output.resize(written);
      return written <= limit;
    }
    // Input that is cut short makes no more progress; without this check the loop would not end.
    if (result != Z_OK || (consumed == 0 && produced == 0)) return false;
  }
}

}  // namespace

std::optional<engine::Bytes> GzipCompress(const engine::Bytes& bytes) {
  z_stream stream{};
  if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, GzipWindow, 8, Z_DEFAULT_STRATEGY) !=
      Z_OK)
    return std::nullopt;
  // zlib's upper bound serves as both the first size and the limit.
  engine::Bytes compressed(deflateBound(&stream, bytes.size()));
  const bool isWhole =
      Run(stream, bytes, compressed, compressed.size(), [](z_stream& running, bool isLast) {
        return deflate(&running, isLast ? Z_FINISH : Z_NO_FLUSH);
      });
  deflateEnd(&stream);
  return isWhole ? std::optional(std::move(compressed)) : std::nullopt;
}

std::optional<engine::Bytes> GzipDecompress(const engine::Bytes& bytes, std::size_t limit) {
  z_stream stream{};
  if (inflateInit2(&stream, GzipWindow) != Z_OK) return std::nullopt;
  // Four times the input is a first guess, which Run enlarges if needed.
  engine::Bytes content(std::min(bytes.size() * 4, limit));
  const bool isWhole = Run(stream, bytes, content, limit,
                           [](z_stream& running, bool) { return inflate(&running, Z_NO_FLUSH); });
  inflateEnd(&stream);
  return isWhole ? std::optional(std::move(content)) : std::nullopt;
}

}  // namespace core
