/*
 * Catches fatal signals, tells the Java host of the crash and then passes the signal to whoever
 * handled it before. InitCrashReport saves the earlier handlers in previousActions, and passOn
 * calls them, which is how the minidump's own handlers get their turn. The dump's callback then
 * sends the file and removes it. So installMinidump has to run before InitCrashReport.
 */
#include "CrashReport.h"

#include <jni.h>
#include <signal.h>
#include <unistd.h>

#include <atomic>
#include <cstdlib>

#include "DeviceStrings.h"
#include "engine/base/Log.h"
#include "engine/jni/Jvm.h"
#include "engine/jni/Minidump.h"
#include "HTTPUpload.h"
#include "platform/ISystemUtil.h"
#include "platform/LogUtil.h"

namespace {

// Longer than an upload may take. Whatever the crash left locked, the process ends.
constexpr unsigned SECONDS_TO_END = 30;

// Indexed by the signal's number.
struct sigaction previousActions[NSIG];
std::atomic<bool> hostWasTold{false};

void dumpCallback(const char* path, bool succeeded) {
    engine::logInfo("Dump File Path is : '%s'", path);
    if (!succeeded) {
        engine::logInfo("DUMP FAILED!!");
        return;
    }
    engine::logInfo("DUMP SUCCEEDED!!");
    HTTPUpload::ProcessDumpFileUpload(path, true);
    ISystemUtil::getInstance()->removeFile(path);
}

// SA_SIGINFO tells which of the two handler fields is valid, so it is tested first. For the
// default action the signal is raised again; it is blocked while its handler runs and so takes
// effect on return. An ignored signal ends here.
void passOn(int signal, siginfo_t* info, void* context) {
    const struct sigaction& previous = previousActions[signal];
    if (previous.sa_flags & SA_SIGINFO) {
        previous.sa_sigaction(signal, info, context);
    } else if (previous.sa_handler == SIG_DFL) {
        ::signal(signal, SIG_DFL);
        raise(signal);
    } else if (previous.sa_handler != SIG_IGN) {
        previous.sa_handler(signal);
    }
}

// A Java machine answers a fault by aborting, so that one crash may come here twice.
void android_sigaction(int signal, siginfo_t* info, void* context) {
    // A broken pipe is no crash: it sets no alarm, and since the exchange below is skipped for it,
    // the one report of a real crash isn't used up.
    if (signal != SIGPIPE) {
        LogUtil::enterCrashPath();
        alarm(SECONDS_TO_END);
    }
    if (signal == SIGPIPE || !hostWasTold.exchange(true)) {
        engine::Jvm::callStatic("com/orv/quova/reelsharbor/CrashReporter", "onNativeCrashed");
    }
    passOn(signal, info, context);
}

}  // namespace

void installMinidump() { engine::Minidump::install(getDumpFilePathString(), dumpCallback); }

void InitCrashReport() {
    engine::logInfo("InitCrashReporter");
    for (const int signal : {SIGILL, SIGABRT, SIGBUS, SIGFPE, SIGSEGV, SIGSTKFLT, SIGPIPE}) {
        struct sigaction action = {};
        action.sa_sigaction = android_sigaction;
        // SA_RESETHAND restores the default action on entry, so the same signal can't come back
        // here in a loop.
        action.sa_flags = SA_SIGINFO | static_cast<int>(SA_RESETHAND);
        sigemptyset(&action.sa_mask);
        sigaction(signal, &action, &previousActions[signal]);
    }
}

extern "C" JNIEXPORT void Java_com_orv_quova_reelsharbor_CrashReporter_crashMeHandler(JNIEnv*, jclass) { abort(); }
