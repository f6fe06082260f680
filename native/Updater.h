#pragma once

#include <chrono>
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace salient {

/// Why an update was not installed. In every case the installed files are as they were.
enum class UpdateError {
    Storage = 0,  ///< The writable folder could not be written.
    Network = 1,
    NoNewVersion = 2,
    BadPackage = 3,  ///< Not a zip archive, or one with a link, an entry outside "res/" or an absurd size.
    BadVersionFile = 4,
    WrongHash = 5,
};

/// Where an update comes from.
struct UpdateSource {
    std::string packageUrl;  ///< A zip archive whose entries all lie under "res/".
    std::string versionUrl;  ///< A JSON object: `version` (numbers joined by dots) and the package's `sha256`.
    std::string installedVersion;
    std::chrono::seconds connectTimeout{3};
    /// The SHA-256 of the only package to be installed, for a caller that does not take the server's word for it.
    std::optional<std::string> trustedSha256{};
};

/// Hears any number of progress reports, then either the error or the success.
struct UpdateListener {
    std::function<void(UpdateError)> onError;
    std::function<void(int percent)> onProgress;
    std::function<void(const std::string& version)> onSuccess;
};

/// One resource update: downloads, checks and unpacks in the background, and puts the files in place within
/// `deliver`, right before it reports success. Destroying it any earlier leaves the folder as it was.
class Updater {
public:
    Updater(UpdateSource source, const std::filesystem::path& folder, UpdateListener listener);
    ~Updater();

    void deliver();
    /// True until the background work has ended.
    bool isWorking() const;
    /// True once the listener has heard the outcome.
    bool isFinished() const { return finished_; }

private:
    struct Job;

    void finish();

    std::unique_ptr<Job> job_;
    UpdateListener listener_;
    int reportedPercent_ = -1;
    bool finished_ = false;
};

}  // namespace salient
