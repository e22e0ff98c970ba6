/*
 * Catches fatal signals and leaves a text file with the signal, registers, loaded modules and a
 * raw copy of the top of the stack. Installing fills the static folder, callback and table of
 * earlier handlers, which the signal handler later only reads. The handler writes the dump, puts
 * the earlier handler back and lets the signal strike again, so the process still ends as it would
 * have. The first thread to claim the writing does it, and the claim is not given back, so a
 * process writes at most one dump.
 */
#include "engine/jni/Minidump.h"

#include <fcntl.h>
#include <signal.h>
#include <sys/syscall.h>
#include <time.h>
#include <ucontext.h>
#include <unistd.h>

#include <atomic>
#include <cstdint>
#include <cstring>

// A handler may interrupt anything, so nothing here allocates, locks or formats with the library. Text is written with
// the bare system call, which also takes memory that can't be read without a fault.

namespace engine {
namespace {

constexpr int SIGNALS[] = {SIGILL, SIGABRT, SIGBUS, SIGFPE, SIGSEGV};
// Counted upwards from the stack pointer, where the live frames lie because the stack grows down.
constexpr size_t STACK_BYTES = 64 * 1024;

char dumpFolder[512];
Minidump::Callback dumpCallback = nullptr;
// Indexed by signal number, so the handler finds the entry without a search.
struct sigaction previousActions[NSIG];

std::atomic<pid_t> writingThread{0};

class DumpFile {
  public:
    // With O_EXCL a file that already exists makes this fail, so an earlier dump is not
    // overwritten.
    explicit DumpFile(const char* path) : m_file(open(path, O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600)) {}
    ~DumpFile() {
        if (m_file >= 0) close(m_file);
    }

    bool isGood() const { return m_file >= 0 && m_good; }
    DumpFile& text(const char* text) {
        bytes(text, strlen(text));
        return *this;
    }
    DumpFile& number(uint64_t value, unsigned base = 10);

    // How much of it could be read.
    size_t bytes(const void* data, size_t size) {
        // The kernel may take only part of a block. When the readable memory ends inside it, the
        // first part is written and the next call fails with EFAULT. That ends the copy but leaves
        // the file good, since a stack shorter than the amount asked for is normal; other errors,
        // such as a full disk, mark the file as bad.
        size_t written = 0;
        while (written < size) {
            const long count = syscall(SYS_write, m_file, static_cast<const char*>(data) + written, size - written);
            if (count < 0 && errno == EINTR) continue;
            if (count <= 0) {
                m_good = m_good && errno == EFAULT;
                break;
            }
            written += static_cast<size_t>(count);
        }
        return written;
    }

  private:
    int m_file;
    bool m_good = true;
};

// Fills the buffer from its end, so the answer points into it and lives only as long: 255 in base
// 16 puts down f, then f again. The longest 64-bit number has 20 decimal digits, which fits with
// the terminator, and the loop runs once even for 0.
const char* toDigits(uint64_t value, unsigned base, char (&buffer)[24]) {
    char* digit = buffer + sizeof buffer - 1;
    *digit = '\0';
    do {
        *--digit = "0123456789abcdef"[value % base];
        value /= base;
    } while (value);
    return digit;
}

DumpFile& DumpFile::number(uint64_t value, unsigned base) {
    char buffer[24];
    if (base == 16) text("0x");
    return text(toDigits(value, base, buffer));
}

// Answers the stack pointer.
uint64_t writeRegisters(DumpFile& file, const ucontext_t& context) {
    const mcontext_t& machine = context.uc_mcontext;
#if defined(__x86_64__)
    const struct {
        const char* name;
        int index;
    } registers[] = {{"rip", REG_RIP}, {"rsp", REG_RSP}, {"rbp", REG_RBP},   {"rax", REG_RAX}, {"rbx", REG_RBX},
                     {"rcx", REG_RCX}, {"rdx", REG_RDX}, {"rsi", REG_RSI},   {"rdi", REG_RDI}, {"r8", REG_R8},
                     {"r9", REG_R9},   {"r10", REG_R10}, {"r11", REG_R11},   {"r12", REG_R12}, {"r13", REG_R13},
                     {"r14", REG_R14}, {"r15", REG_R15}, {"eflags", REG_EFL}};
    for (const auto& one : registers) {
        file.text("register ").text(one.name).text(" ").number(static_cast<uint64_t>(machine.gregs[one.index]), 16);
        file.text("\n");
    }
    return static_cast<uint64_t>(machine.gregs[REG_RSP]);
#elif defined(__aarch64__)
    file.text("register pc ").number(machine.pc, 16).text("\nregister sp ").number(machine.sp, 16).text("\n");
    for (unsigned i = 0; i < 31; ++i)
        file.text("register x").number(i).text(" ").number(machine.regs[i], 16).text("\n");
    return machine.sp;
#else
#error "The dump does not know the registers of this processor."
#endif
}

void writeModules(DumpFile& file) {
    const int maps = open("/proc/self/maps", O_RDONLY | O_CLOEXEC);
    if (maps < 0) return;
    file.text("modules\n");
    char buffer[4096];
    for (long count; (count = read(maps, buffer, sizeof buffer)) > 0;) file.bytes(buffer, static_cast<size_t>(count));
    close(maps);
}

// Both numbers share one buffer, so each is appended before the next is made. A folder of at most
// 511 characters, two numbers of up to 20 digits, the dash and the ending need 557 bytes with the
// terminator.
void makePath(char (&path)[640]) {
    char digits[24];
    strcpy(path, dumpFolder);
    strcat(path, toDigits(static_cast<uint64_t>(time(nullptr)), 10, digits));
    strcat(path, "-");
    strcat(path, toDigits(static_cast<uint64_t>(getpid()), 10, digits));
    strcat(path, ".dmp");
}

void onFatalSignal(int signal, siginfo_t* info, void* context) {
    Minidump::write(signal, info, context);
    // The signal is blocked while its handler runs, so one sent again below waits until the return
    // and then meets the earlier action.
    sigaction(signal, &previousActions[signal], nullptr);
    // A fault comes again when its instruction does; a signal that somebody sent has to be sent again.
    if (info->si_code <= 0) syscall(SYS_tgkill, getpid(), syscall(SYS_gettid), signal);
}

}  // namespace

bool Minidump::install(const std::string& folder, Callback callback) {
    // The callback doubles as the mark that this was done. The 2 leaves room for an added slash
    // and the terminator.
    if (dumpCallback || !callback || folder.size() + 2 > sizeof dumpFolder) return false;
    strcpy(dumpFolder, folder.c_str());
    if (!folder.empty() && folder.back() != '/') strcat(dumpFolder, "/");
    // Set before the first handler is in place, as a signal may come right after that.
    dumpCallback = callback;
    for (const int signal : SIGNALS) {
        struct sigaction action = {};
        action.sa_sigaction = onFatalSignal;
        action.sa_flags = SA_SIGINFO;
        sigaction(signal, &action, &previousActions[signal]);
    }
    return true;
}

bool Minidump::write(int signal, void* info, void* context) {
    const auto thread = static_cast<pid_t>(syscall(SYS_gettid));
    pid_t nobody = 0;
    // On failure the exchange puts the owner into nobody. If thread 10 writes and 11 falls, 11
    // waits here for good; if 10 falls again inside its own dump, it returns at once and its
    // handler lets the signal end the process.
    if (!writingThread.compare_exchange_strong(nobody, thread)) {
        // The thread that writes ends the process; another one that falls meanwhile must not do so before.
        while (nobody != thread) pause();
        return false;
    }

    char path[640];
    makePath(path);
    bool succeeded = false;
    {
        DumpFile file(path);
        if (file.isGood()) {
            const auto* details = static_cast<const siginfo_t*>(info);
            file.text("reelharbor minidump 1\nsignal ").number(static_cast<uint64_t>(signal));
            file.text("\naddress ").number(reinterpret_cast<uint64_t>(details->si_addr), 16);
            file.text("\ntime ").number(static_cast<uint64_t>(time(nullptr)));
            file.text("\nthread ").number(static_cast<uint64_t>(thread)).text("\n");
            const uint64_t stack = writeRegisters(file, *static_cast<const ucontext_t*>(context));
            writeModules(file);
            file.text("stack ").number(stack, 16).text("\n");
            file.bytes(reinterpret_cast<const void*>(stack), STACK_BYTES);
        }
        succeeded = file.isGood();
    }
    // The file is closed by now, so the callback can open it. The path lies on this stack and is
    // gone after the return.
    dumpCallback(path, succeeded);
    return succeeded;
}

}  // namespace engine
