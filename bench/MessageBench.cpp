/*
 * Measures how fast the message manager decodes and delivers the replies to a run of spins, next
 * to a plain copy of the same bytes. spinResults writes the stream once through append; the first
 * benchmark feeds it to the manager in pieces and then dispatches the queue to a SpinListener.
 * Both end in finish, so their rates can be compared.
 */
#include <benchmark/benchmark.h>

#include <algorithm>
#include <cstring>
#include <string>

#include "engine/base/Log.h"
#include "messages/SpinMessages.h"
#include "net/IMsgMgr.h"

namespace {

constexpr int SPINS = 100;
constexpr int FRAMES = SPINS * 3;  // the result, a line that won, the end
// The pieces take no heed of where messages end, so the manager also has to join those that are
// split between two reads.
constexpr size_t READ_SIZE = 1024;

void append(std::string& stream, IMsg&& message) {
    StreamWriter body;
    message.toStream(&body);
    // The length comes first and counts the 4 bytes of the header too: a body of 10 bytes gives
    // 14. It has 16 bits, so a body may have at most 65531 bytes. Both numbers are in the
    // machine's byte order.
    const uint16_t header[] = {static_cast<uint16_t>(4 + body.getBufferSize()), message.getMsgId()};
    stream.append(reinterpret_cast<const char*>(header), sizeof header);
    stream.append(reinterpret_cast<const char*>(body.getBuffer()), body.getBufferSize());
}

std::string spinResults() {
    std::string stream;
    for (int i = 0; i < SPINS; ++i) {
        MsgStartSpinReturn result;
        result.rows = 3;
        result.columns = 5;
        // One icon for each cell, 3 rows by 5 columns.
        result.icons.resize(15);
        append(stream, std::move(result));
        MsgSpinRewardLineReturn line;
        line.cells.resize(5);
        append(stream, std::move(line));
        MsgSpinRewardLineReturn end;
        end.isLast = true;
        append(stream, std::move(end));
    }
    return stream;
}

// Subscribes as soon as it is constructed. Its methods only touch the data, so that the compiler
// can't drop the work and the time stays that of the manager.
class SpinListener : public IMsgHandler {
  public:
    SpinListener() {
        subscribe(&SpinListener::onResult);
        subscribe(&SpinListener::onLine);
    }
    bool initialize() override { return true; }
    void terminate() override {}
    bool reset() override { return true; }

  private:
    void onResult(const MsgStartSpinReturn& message) { benchmark::DoNotOptimize(message.icons.data()); }
    void onLine(const MsgSpinRewardLineReturn& message) { benchmark::DoNotOptimize(message.cells.data()); }
};

void finish(benchmark::State& state, const std::string& stream) {
    state.SetItemsProcessed(state.iterations() * FRAMES);
    state.SetBytesProcessed(state.iterations() * static_cast<int64_t>(stream.size()));
}

// As they come from the socket, with their lines in the log's ring, but not written out.
void decodeAndDispatchSpins(benchmark::State& state) {
    const std::string stream = spinResults();
    SpinListener listener;
    auto* manager = IMsgMgr::getInstance();
    manager->initialize();
    engine::setLogThreshold(engine::LogPriority::Error);
    for (auto _ : state) {
        for (size_t i = 0; i < stream.size(); i += READ_SIZE) {
            manager->decodeMsg(stream.data() + i, static_cast<int>(std::min(READ_SIZE, stream.size() - i)));
        }
        // Once for the whole stream, after its last piece has been decoded.
        manager->dispatchMessageQueue();
    }
    // The threshold holds for the whole process, so it is set back for the benchmarks that follow.
    engine::setLogThreshold(engine::LogPriority::Debug);
    manager->terminate();
    finish(state, stream);
}
BENCHMARK(decodeAndDispatchSpins)->Name("Messages/DecodeAndDispatchSpins");

// What moving the same bytes costs at least.
void copySpins(benchmark::State& state) {
    const std::string stream = spinResults();
    std::string copy(stream.size(), '\0');
    for (auto _ : state) {
        std::memcpy(copy.data(), stream.data(), stream.size());
        benchmark::DoNotOptimize(copy.data());
        // Makes the compiler treat the copied bytes as read, so that it has to write them in each
        // round.
        benchmark::ClobberMemory();
    }
    finish(state, stream);
}
BENCHMARK(copySpins)->Name("Messages/CopySpins");

}  // namespace
