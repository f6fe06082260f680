/*
 * Checks for a newer release, downloads and verifies its package and installs it, with the slow
 * part on a worker thread. The worker runs `askVersion`, `download` and `UpdateStage::unpack` in
 * turn, stopping at the first error, and then sets `done`. The owner calls `deliver` repeatedly;
 * it reads the two atomics, reports progress in small steps, and at the end commits the stage and
 * calls the success or error listener once. So the installed files change only during a call of
 * `deliver`.
 */
#include "native/Updater.h"

#include <sodium.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <charconv>
#include <fstream>
#include <optional>
#include <thread>
#include <vector>

#include "base/Error.h"
#include "base/Json.h"
#include "native/Bytes.h"
#include "native/Fetch.h"
#include "native/UpdateStage.h"

namespace salient {
namespace {

constexpr std::uint64_t kMaxVersionFileBytes = 4096;
constexpr std::uint64_t kMaxPackageBytes = std::uint64_t{512} << 20;
constexpr std::chrono::seconds kStallTimeout{30};
// Progress is reported in steps no larger than this, so that a small update fills the bar instead of flashing it.
constexpr int kMaxPercentStep = 4;
// Lies below 0, so that 0 percent is itself reported as the first step.
constexpr int kNotStarted = -1;

using Version = std::vector<unsigned>;

// Empty, which is older than any version, unless the text is numbers joined by dots.
Version parseVersion(std::string_view text) {
    Version version;
    const char* const end = text.data() + text.size();
    for (const char* next = text.data();; ++next) {
        // Each pass reads one number, so "1.10" gives {1, 10}, which compares as newer than {1,
        // 9}. An empty part, as in "1." or "1..2", and a number too large for `unsigned` both make
        // the whole text invalid.
        const auto [rest, error] = std::from_chars(next, end, version.emplace_back());
        if (error != std::errc() || (rest != end && *rest != '.')) return {};
        if (rest == end) return version;
        // Stands on the dot, which the loop's increment then skips.
        next = rest;
    }
}

struct Release {
    std::string version;
    std::string sha256;
};

std::optional<Release> parseRelease(std::string_view text) {
    const auto json = base::Json::tryParse(text);
    if (!json || !json->isObject() || !(*json)["version"].isText() || !(*json)["sha256"].isText()) return std::nullopt;
    Release release{(*json)["version"].text(), (*json)["sha256"].text()};
    // A version that cannot be parsed is refused here, so it never reaches the comparison with the
    // installed one.
    if (parseVersion(release.version).empty()) return std::nullopt;
    return release;
}

}  // namespace

// The background half of an update. Apart from the two atomics, it belongs to the worker until `done`.
struct Updater::Job {
    UpdateSource source;
    std::filesystem::path folder;
    Release release;
    // Made by `download`, so a check that finds no new version leaves the folder untouched.
    std::optional<UpdateStage> stage;
    std::optional<UpdateError> error;
    std::atomic<int> percent = kNotStarted;
    std::atomic<bool> done = false;
    // Declared last and so destroyed first: the thread is told to stop and joined while the fields
    // it uses still exist.
    std::jthread worker;

    void run(const std::stop_token& stop) {
        try {
            error = askVersion(stop);
            if (!error) error = download(stop);
            if (!error && !stage->unpack(stop)) error = UpdateError::BadPackage;
        } catch (const std::filesystem::filesystem_error&) {
            error = UpdateError::Storage;
        }
        // On failure the stage is cleared away here, on the worker, to spare the thread that calls
        // `deliver`.
        if (error) stage.reset();
        // Must come last: setting the atomic is what makes the plain fields above visible to the
        // other thread.
        done = true;
    }

    std::optional<UpdateError> askVersion(const std::stop_token& stop) {
        const FetchedText answer =
            fetchText({source.versionUrl, kMaxVersionFileBytes, source.connectTimeout, kStallTimeout}, stop);
        if (answer.status != HttpStatus::kOk) return UpdateError::Network;
        const auto parsed = parseRelease(answer.body);
        if (!parsed) return UpdateError::BadVersionFile;
        release = *parsed;
        // An installed version that cannot be parsed is empty and so older than any release. "1.2"
        // counts as older than "1.2.0".
        if (parseVersion(release.version) <= parseVersion(source.installedVersion)) return UpdateError::NoNewVersion;
        return std::nullopt;
    }

    std::optional<UpdateError> download(const std::stop_token& stop) {
        std::ofstream file(stage.emplace(folder).package(), std::ios::binary);
        crypto_hash_sha256_state hash;
        crypto_hash_sha256_init(&hash);
        std::uint64_t received = 0;
        const auto save = [&](std::string_view piece, std::uint64_t total) {
            crypto_hash_sha256_update(&hash, bytes::of(piece), piece.size());
            received += piece.size();
            // 300 of 1200 bytes give 25. Without a known total it stays at 0, and `min` holds it
            // at 100 if more arrives than was announced.
            percent = total == 0 ? 0 : static_cast<int>(std::min(received, total) * 100 / total);
            return (file << piece).good();
        };
        const int status =
            fetch({source.packageUrl, kMaxPackageBytes, source.connectTimeout, kStallTimeout}, save, stop);
        file.close();
        // Checked before the status, so that a failed write is reported as a storage error however
        // the fetch ended.
        if (!file) return UpdateError::Storage;
        if (status == HttpStatus::kTooLarge) return UpdateError::BadPackage;
        if (status != HttpStatus::kOk) return UpdateError::Network;

        std::array<unsigned char, crypto_hash_sha256_BYTES> digest{};
        crypto_hash_sha256_final(&hash, digest.data());
        const std::string sha256 = bytes::hex(digest);
        // Without a trusted hash the second comparison is of the digest with itself, and only the
        // release's own hash decides.
        if (sha256 != release.sha256 || sha256 != source.trustedSha256.value_or(sha256)) return UpdateError::WrongHash;
        percent = 100;
        return std::nullopt;
    }
};

Updater::Updater(UpdateSource source, const std::filesystem::path& folder, UpdateListener listener)
    : job_(std::make_unique<Job>()), listener_(std::move(listener)) {
    bytes::prepareSodium();
    job_->source = std::move(source);
    job_->folder = folder;
    // The worker starts once libsodium is ready and the job is filled in, since it reads both
    // without a lock.
    job_->worker = std::jthread([job = job_.get()](const std::stop_token& stop) { job->run(stop); });
}

Updater::~Updater() = default;

bool Updater::isWorking() const {
    return !job_->done;
}

void Updater::deliver() {
    if (finished_) return;
    // Read before `percent`: once `done` is seen, the percentage is final. The other way round, an
    // old value could be paired with a finished job and the last steps would be lost.
    const bool done = job_->done;
    const int percent = job_->percent;
    // Each call makes one step or finishes. Success waits until the bar is full: 0, 4, 8 and so on
    // to 100 takes 26 calls, and the 27th finishes. An error skips the remaining steps.
    if (reportedPercent_ < percent && !(done && job_->error)) {
        reportedPercent_ = reportedPercent_ < 0 ? 0 : std::min(percent, reportedPercent_ + kMaxPercentStep);
        base::guarded(listener_.onProgress, reportedPercent_);
    } else if (done) {
        finish();
    }
}

void Updater::finish() {
    // Set first, so that a listener calling `deliver` again cannot start a second commit.
    finished_ = true;
    try {
        if (!job_->error) job_->stage->commit();
    } catch (const std::filesystem::filesystem_error&) {
        job_->error = UpdateError::Storage;
    }
    // Removes the old resources after a commit, or puts them back if it failed halfway, before the
    // listener hears of the result.
    job_->stage.reset();
    if (job_->error) {
        base::guarded(listener_.onError, *job_->error);
    } else {
        base::guarded(listener_.onSuccess, job_->release.version);
    }
}

}  // namespace salient
