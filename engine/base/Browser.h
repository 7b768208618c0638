#pragma once

#include <string>
#include <vector>

namespace engine {

/// Opens an http or https address in the system's browser. Returns false for any other address, or without a browser.
bool OpenInBrowser(const std::string& address);

/// For tests: while a recorder exists, addresses are recorded instead of opened.
class BrowserRecorder {
public:
    BrowserRecorder();
    ~BrowserRecorder();
    BrowserRecorder(const BrowserRecorder&) = delete;
    BrowserRecorder& operator=(const BrowserRecorder&) = delete;

    std::vector<std::string> opened;
};

} // namespace engine
