/*
 * Sends the game altered copies of messages to see what it makes of them. A Forger subscribes to
 * the message classes in getSpoilers() and keeps the last real bytes of each, and its send methods
 * build a new message from those bytes, change some fields and hand it to the dispatcher.
 * HostileWire does the changing by posing as the wire that a message's body() reads from. The
 * choices go through the Forger's below().
 */
#include "tests/game/Forger.h"

#include <limits>

#include "modules/role/HandlerRole.h"
#include "platform/LogUtil.h"
#include "tests/support/AllMessages.h"

namespace {

// This makes 65,531 bytes. writeBody() cuts off whatever is longer.
constexpr int LONGEST_BODY = 0xFFFF - 4;
// These go out only through sendDisruptive(). sendAny() passes them over, and real ones are
// neither spoiled nor remembered as recent.
constexpr uint16_t DISRUPTIVE[] = {MsgGameServerLoginResp::ID, MsgLoginServerValidate::ID,
                                   MsgAccountFreeze::ID,       MsgAccountBinded::ID,
                                   MsgResetGame::ID,           MsgPlatformLoginResponse::ID};

// Changes one in so many of a message's fields.
class HostileWire {
  public:
    static constexpr bool READING = true;

    HostileWire(Forger& forger, uint32_t oneIn) : m_forger(forger), m_oneIn(oneIn) {}

    // The fold over the comma visits the fields from left to right, in the order in which body()
    // lists them.
    template <class... Fields>
    void operator()(Fields&&... fields) {
        (field(fields), ...);
    }

  private:
    // With m_oneIn at 1 each field is struck, since below(1) leaves only 0.
    bool strikes() { return m_forger.below(m_oneIn) == 0; }
    template <class Value>
    Value pick(std::initializer_list<Value> values) {
        return values.begin()[m_forger.below(values.size())];
    }

    int64_t makeNumber(int64_t before, int64_t least, int64_t most) {
        switch (m_forger.below(5)) {
            case 0:
                return pick<int64_t>({least, least + 1, most, most, most - 1, most / 2 + 1, most / 100, -1});
            case 1:
                return pick<int64_t>({43, 44, 45, 46, 99, 100, 101, 255, 1000, 100'000, -100'000, 100'000'000,
                                      HandlerRole::getInstance()->getOrvId()});
            case 2:
                // Flips the lowest bit, for a neighbour that looks plausible: 6 becomes 7, and 7
                // becomes 6.
                return before ^ 1;
            case 3:
                return m_forger.below(3);
            default:
                return m_forger.below(32);
        }
    }
    size_t makeLength(size_t before) {
        // Nested lists stay short, or sizes would multiply: 250 records with 12 entries each
        // already make 3000. The length before plus one isn't bound by this.
        const size_t most = m_depth == 0 ? 250 : 12;
        return pick<size_t>({0, 0, 1, 2, 3, 5, before / 2, before + 1, m_forger.below(most), most});
    }

    template <class Value>
    void field(Value& value) {
        if constexpr (std::is_same_v<Value, bool>) {
            if (strikes()) value = !value;
        } else if constexpr (std::is_arithmetic_v<Value>) {
            using Limits = std::numeric_limits<std::make_signed_t<Value>>;
            // The limits are those of the signed type, also for unsigned fields. In a uint16_t the
            // most is thus 32,767, while -1 becomes 65,535 by the cast.
            if (strikes()) value = static_cast<Value>(makeNumber(value, Limits::min(), Limits::max()));
        } else {
            value.body(*this);
        }
    }
    void field(std::string& text) {
        if (!strikes()) return;
        // The last text has its length given, because a constructor without one would stop at the
        // zero byte inside.
        text = pick<std::string>({"", "%s%s%s%n", "%2147483647d", "%", "../../x", "\xff\xfe\xc3", "\n\n\n", "<a &", "1",
                                  "-1", "99999999999999999999", "M1", "WD", std::string(3000, 'W'), text + text,
                                  text.substr(0, text.size() / 2), std::string("a\0b", 3)});
    }
    template <class Value, size_t N>
    void field(std::array<Value, N>& values) {
        visit(values);
    }
    template <int N, class Text>
    void field(wire::Chars<N, Text>& chars) {
        field(chars.text);
    }
    template <class Text>
    void field(wire::String16<Text>& text) {
        field(text.text);
    }
    template <class Number>
    void field(wire::Decimal64<Number>& number) {
        field(number.value);
    }
    template <int N>
    void field(wire::Reserved<N>&) {}
    void field(wire::OneIsTrue& byte) { field(byte.flag); }

    template <class Count, class Items>
    void field(wire::List<Count, Items>& list) {
        // The list may grow no longer than its count can express, such as 255 for a count of one
        // byte.
        change(list.items, std::numeric_limits<Count>::max());
    }
    template <class Count, class Items>
    void field(wire::CountOf<Count, Items>& count) {
        change(count.items, std::numeric_limits<Count>::max());
    }
    template <class Items>
    void field(wire::ItemsOf<Items>&) {}
    template <class Rows, class Columns, class Items>
    void field(wire::Grid<Rows, Columns, Items>& grid) {
        // The items are fitted to the grid's present size, with a cap: 60 by 60 would be 3600 and
        // becomes 2000.
        grid.items.resize(static_cast<size_t>(std::min<int64_t>(grid.cells(), 2000)));
        visit(grid.items);
    }
    template <class Count, class Map, class Key, class Keep>
    void field(wire::MapList<Count, Map, Key, Keep>& list) {
        // Keys in a map can't be changed in place, so the records are altered in a copy and filed
        // again under the key they now hold. Where two have the same key, emplace keeps the first.
        std::vector<typename Map::mapped_type> records;
        for (auto& [key, record] : list.records) records.push_back(record);
        change(records, std::numeric_limits<Count>::max());
        list.records.clear();
        for (auto& record : records) list.records.emplace(record.*(list.key), record);
    }

    template <class Items>
    void change(Items& items, size_t most) {
        if (strikes()) {
            // New places are filled with copies of the last item, so they hold something
            // believable before their own fields are struck.
            const auto model = items.empty() ? typename Items::value_type{} : items.back();
            items.resize(std::min(makeLength(items.size()), most), model);
        }
        visit(items);
    }
    // A long list must not lose all that made sense in it.
    template <class Items>
    void visit(Items& items) {
        const uint32_t oneIn = m_oneIn;
        // A list of 40 makes a strike 11 times rarer, so one in 2 becomes one in 22 inside it. At
        // 1 it stays, and each field is struck. The old rate returns after the list.
        if (oneIn > 1) m_oneIn *= 1 + static_cast<uint32_t>(items.size()) / 4;
        ++m_depth;
        for (auto& item : items) field(item);
        --m_depth;
        m_oneIn = oneIn;
    }

    Forger& m_forger;
    uint32_t m_oneIn;
    int m_depth = 0;
};

using Spoilers = std::map<uint16_t, void (*)(IMsg&, HostileWire&)>;

// The states of the connection and of the downloads come from the game's own threads.
const Spoilers& getSpoilers() {
    static const Spoilers spoilers = [] {
        Spoilers all;
        forEachMessageClass([&]<class Msg>() {
            // The cast is sound only because each function is filed under the ID of its own class.
            all[Msg::ID] = [](IMsg& message, HostileWire& wire) { static_cast<Msg&>(message).body(wire); };
        });
        for (const uint16_t own : {MsgConnectionState::ID, MsgLoadingFile::ID, MsgLoadingData::ID}) all.erase(own);
        return all;
    }();
    return spoilers;
}

std::vector<uint8_t> writeBody(IMsg& message) {
    StreamWriter writer;
    message.toStream(&writer);
    return {writer.getBuffer(), writer.getBuffer() + std::min(writer.getBufferSize(), LONGEST_BODY)};
}

void readBody(IMsg& message, const std::vector<uint8_t>& bytes) {
    StreamReader reader(bytes.data(), static_cast<int>(bytes.size()));
    message.fromStream(&reader);
}

}  // namespace

Forger::Forger(uint32_t seed) : m_dice(seed) { initialize(); }

bool Forger::initialize() {
    for (const auto& [id, spoiler] : getSpoilers()) {
        IMsgMgr::getInstance()->subscribeMessage(id, this, [this](IMsg* message) { onMessage(message); });
    }
    return true;
}

void Forger::onMessage(IMsg* message) {
    constexpr size_t RECENT = 30;
    // Forged messages come back through the same subscription. They are known by their pointer and
    // dropped here, or their bytes would pass for real ones.
    if (std::erase(m_forged, message) > 0) return;
    // Kept before any spoiling, so that later forgeries start from what was really heard.
    m_real[message->getMsgId()] = writeBody(*message);
    if (std::ranges::count(DISRUPTIVE, message->getMsgId()) > 0) return;
    // Moves the number to the end instead of listing it twice. The list therefore holds up to 30
    // different messages, the oldest first.
    std::erase(m_recent, message->getMsgId());
    m_recent.push_back(message->getMsgId());
    if (m_recent.size() > RECENT) m_recent.erase(m_recent.begin());
    // A rate of 0 turns this off. Otherwise the real message is altered in place, with one field
    // in 2 to 6 struck.
    if (m_spoilsOneIn > 0 && below(m_spoilsOneIn) == 0) spoil(*message, 2 + below(5));
}

void Forger::sendAny() {
    const uint16_t id = std::next(getSpoilers().begin(), below(getSpoilers().size()))->first;
    // When a disruptive one is drawn, this call sends nothing.
    if (std::ranges::count(DISRUPTIVE, id) == 0) send(id, true);
}

void Forger::sendDisruptive() { send(DISRUPTIVE[below(std::size(DISRUPTIVE))], true); }

void Forger::repeatRecent() {
    // Three times in four the repeated message is also spoiled. Otherwise it comes again just as
    // it was heard.
    if (!m_recent.empty()) send(m_recent[below(m_recent.size())], below(4) > 0);
}

void Forger::send(uint16_t id, bool isSpoiled) {
    IMsg* message = IMsgMgr::getInstance()->createMessage(id);
    const bool wasHeard = m_real.contains(id);
    if (wasHeard) readBody(*message, m_real[id]);
    // A message never heard has only its initial values, so its fields are struck more often: one
    // in 1 or 2, against one in 1 to 5.
    if (isSpoiled) spoil(*message, 1 + below(wasHeard ? 5 : 2));
    // Must be noted before it is dispatched, since onMessage() recognises it by this entry.
    m_forged.push_back(message);
    IMsgMgr::getInstance()->addDispatchMessage(message);
}

// By way of its bytes, so that it is nothing that a frame couldn't bring.
void Forger::spoil(IMsg& message, uint32_t oneFieldIn) {
    LogUtil::getInstance()->debug("forged: %s", message.getRtti()->getClsName().c_str());
    HostileWire wire(*this, oneFieldIn);
    getSpoilers().at(message.getMsgId())(message, wire);
    readBody(message, writeBody(message));
}
