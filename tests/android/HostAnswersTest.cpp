/*
 * Runs the Java host inside a test process and puts to it the questions of the game's library:
 * device, login, friends, purchases, applications and pictures. startJava creates the machine,
 * binds the native methods and hands over the settings, while a local HTTP server plays the
 * outside services. ask sends a message, the Answers handler turns the reply into a line of text,
 * and that line is compared. The order of the questions counts, since kept orders and the account
 * told to the host carry over from one to the next.
 */
#include <dlfcn.h>
#include <gmock/gmock.h>
#include <httplib.h>
#include <jni.h>
#include <unistd.h>

#include <atomic>
#include <filesystem>
#include <fstream>
#include <thread>

#include "messages/HostBillingMessages.h"
#include "messages/HostFileMessages.h"
#include "messages/HostLoginMessages.h"
#include "messages/HostMessages.h"
#include "platform/ISystemUtil.h"
#include "tests/support/GraphicsFixture.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/WaitUntil.h"

// Java calls this itself only for a library that it loads. This code is part of the program, so
// startJava makes the call.
extern "C" jint JNI_OnLoad(JavaVM* vm, void*);

namespace {

// A Java machine inside this program, with the host's classes and this program's library.
void startJava(const std::string& dataFolder, const std::string& social) {
    // Links are resolved first. If they lead to /opt/jdk/bin/java, two steps up give /opt/jdk.
    const auto java = std::filesystem::canonical("/usr/bin/java").parent_path().parent_path();
    void* library = dlopen((java / "lib/server/libjvm.so").c_str(), RTLD_NOW);
    ASSERT_TRUE(library) << dlerror();
    // decltype uses only the function's type, so the program needn't be linked with libjvm.
    auto* create = reinterpret_cast<decltype(&JNI_CreateJavaVM)>(dlsym(library, "JNI_CreateJavaVM"));

    // A variable of its own, and not const: the option holds a plain char pointer into it, which
    // must stay valid until the machine is created.
    std::string classPath = "-Djava.class.path=" + GraphicsFixture::getBuildFolder() + "bin/reelharbor-host.jar";
    JavaVMOption option{classPath.data(), nullptr};
    JavaVMInitArgs arguments{JNI_VERSION_1_8, 1, &option, false};
    JavaVM* vm = nullptr;
    JNIEnv* env = nullptr;
    ASSERT_EQ(create(&vm, reinterpret_cast<void**>(&env), &arguments), JNI_OK);
    JNI_OnLoad(vm, nullptr);

    jclass dataLayer = env->FindClass("com/orv/quova/reelsharbor/DataLayer");
    for (std::string name :
         {"setDeviceId", "setDeviceModel", "setVersionName", "setPackageName", "setDumpFilePath", "setCUPType",
          "setAndroidId", "setLocalMacAddress", "setGoogleAdvertisingID", "setUUID", "sendDataToCpp"}) {
        // Java looks for native methods in the libraries it has loaded itself. These are found by
        // their exported names instead and registered by hand.
        void* function = dlsym(RTLD_DEFAULT, ("Java_com_orv_quova_reelsharbor_DataLayer_" + name).c_str());
        // sendDataToCpp takes a byte array, the others take a string.
        std::string signature = name == "sendDataToCpp" ? "([B)V" : "(Ljava/lang/String;)V";
        JNINativeMethod method{name.data(), signature.data(), function};
        ASSERT_EQ(env->RegisterNatives(dataLayer, &method, 1), JNI_OK) << name;
    }

    jclass settings = env->FindClass("com/orv/quova/reelsharbor/Settings");
    jobjectArray line = env->NewObjectArray(4, env->FindClass("java/lang/String"), nullptr);
    env->SetObjectArrayElement(line, 0, env->NewStringUTF(("--data=" + dataFolder).c_str()));
    // askForEverything later asks for "two", so it has to be in this list.
    env->SetObjectArrayElement(line, 1, env->NewStringUTF("--applications=one,two"));
    env->SetObjectArrayElement(line, 2, env->NewStringUTF("--billing=ok"));
    env->SetObjectArrayElement(line, 3, env->NewStringUTF(("--social=" + social).c_str()));
    env->CallStaticVoidMethod(settings, env->GetStaticMethodID(settings, "read", "([Ljava/lang/String;)V"), line);
    // Hardly any JNI call is allowed while an exception is pending, so it is checked before the
    // next ones.
    ASSERT_FALSE(env->ExceptionCheck());

    // The folder of the log comes from the settings, which must have been read by now.
    jmethodID getFolder = env->GetStaticMethodID(settings, "dataFolder", "()Ljava/nio/file/Path;");
    jmethodID resolve =
        env->GetMethodID(env->FindClass("java/nio/file/Path"), "resolve", "(Ljava/lang/String;)Ljava/nio/file/Path;");
    jobject log =
        env->CallObjectMethod(env->CallStaticObjectMethod(settings, getFolder), resolve, env->NewStringUTF("host.log"));
    jclass hostLog = env->FindClass("com/orv/quova/reelsharbor/HostLog");
    env->CallStaticVoidMethod(hostLog, env->GetStaticMethodID(hostLog, "open", "(Ljava/nio/file/Path;)V"), log);
    ASSERT_FALSE(env->ExceptionCheck());

    jclass billing = env->FindClass("com/orv/quova/reelsharbor/HandlerBilling");
    jmethodID setService = env->GetStaticMethodID(billing, "setPaymentService", "(Ljava/lang/String;)V");
    env->CallStaticVoidMethod(billing, setService, env->NewStringUTF(social.c_str()));
    ASSERT_FALSE(env->ExceptionCheck());
}

// What a full disk leaves behind: nothing more can be logged, and the last start could not write the identifier.
void fillDisk(const std::string& dataFolder) {
    // Opening /dev/full succeeds, but writing to it fails for want of space.
    std::filesystem::create_symlink("/dev/full", dataFolder + "host.log");
    std::ofstream(dataFolder + "device-id");
}

// Each answer becomes one line with a space after every field. Expected lines therefore end in a
// space, and an empty text leaves two: result 3 without a text is "bought 3  ".
class Answers : public IMsgHandler {
  public:
    bool initialize() override {
        return subscribe(&Answers::onLogin) && subscribe(&Answers::onFriends) && subscribe(&Answers::onBound) &&
               subscribe(&Answers::onBought) && subscribe(&Answers::onApplication) && subscribe(&Answers::onPicture) &&
               subscribe(&Answers::onDeviceInfo);
    }
    void terminate() override {}
    bool reset() override { return true; }

    void onLogin(MsgPlatformLoginResponse* m) { add("login", m->platform, m->result, m->platformUserId, m->userName); }
    void onFriends(MsgPlatformFriendsResponse* m) {
        // Only the number of friends and the last name are kept. The list must not be empty, as
        // back() would then be undefined.
        add("friends", m->platform, m->accountId, m->friends.size(), m->friends.back().name);
    }
    void onBound(MsgPlatformBindResponse* m) { add("bound", m->platform, m->result, m->accountId); }
    void onBought(MsgBillingResponse* m) { add("bought", m->resultType, m->text); }
    void onApplication(MsgGetTargetAppInfoResponse* m) { add("installed", m->installed, m->requestType, m->index); }
    void onPicture(MsgFileLoaderProgressInfo* m) {
        add("picture", m->fileId, m->downloaded, m->total, static_cast<int>(m->kind), static_cast<int>(m->state));
    }
    void onDeviceInfo(MsgCollectAdidEnd*) {
        ISystemUtil::getInstance()->updateJniValue();
        add("device", ISystemUtil::getInstance()->getVersionName());
    }

    template <class... Values>
    void add(const Values&... values) {
        std::ostringstream line;
        ((line << values << " "), ...);
        lines.push_back(line.str());
    }

    std::vector<std::string> lines;
};

// Sends one message and waits for its answer.
template <class Message>
std::string ask(Answers& answers, Message message) {
    // An old line would pass for the new answer. The first line to come after this is taken, so a
    // late reply to an earlier question would be taken too.
    answers.lines.clear();
    ISystemUtil::getInstance()->sendLocalMessage(&message);
    return waitUntil([&] { return !answers.lines.empty(); }, 20) ? answers.lines.front() : "nothing";
}

// Fills a message within an expression, so that it can go straight into ask.
template <class Message, class Set>
Message with(Set set) {
    Message message;
    set(message);
    return message;
}

// A file that can't be opened gives an empty string, so waitUntil can poll one that isn't written
// yet.
std::string readFile(const std::string& path) {
    std::ifstream file(path);
    return {std::istreambuf_iterator<char>(file), {}};
}

void askForEverything() {
    const TemporaryFolder data;
    httplib::Server pictures;
    // Each connection ends after one request, so no idle one holds a thread of the server.
    pictures.set_keep_alive_max_count(1);
    pictures.Get("/face", [](const httplib::Request&, httplib::Response& response) {
        response.set_content("a face", "image/jpeg");
    });
    // The port is bound before anyone listens on it, because startJava needs the address.
    const std::string address = "http://127.0.0.1:" + std::to_string(pictures.bind_to_any_port("127.0.0.1"));
    pictures.Get("/social/friends", [](const httplib::Request&, httplib::Response& response) {
        response.set_content("70002\tMate\tnone\n70003\tPilot\tnone\n", "text/plain");
    });
    std::atomic<long> customer;
    std::string begunOrder;
    pictures.Get("/api/order", [&](const httplib::Request& request, httplib::Response& response) {
        const bool isKnown = request.get_param_value("pc_id") != "no_such_pack";
        response.set_content(isKnown ? "taken" : "refused", "text/plain");
        // Stored before the answer goes out, so it is in place when the receipt for this order
        // arrives.
        begunOrder = request.get_param_value("order");
    });
    pictures.Get("/api/receipt", [&](const httplib::Request& request, httplib::Response& response) {
        const std::string pack = request.get_param_value("pc_id");
        // The receipts for these two packs get an empty answer, which the host must not count as
        // "taken".
        const bool isLost = pack == "lost" || pack == "refused_for_ever";
        response.set_content(isLost ? "" : "taken", "text/plain");
        EXPECT_EQ(request.get_param_value("order"), begunOrder);
        // Set last, because buy waits for it on another thread.
        customer = std::atol(request.get_param_value("orvid").c_str());
    });
    pictures.Get("/drips", [](const httplib::Request&, httplib::Response& response) {
        // One byte every 100 ms makes 100 seconds for all 1000, so the host has to give up before
        // the end.
        response.set_content_provider(1000, "image/jpeg", [](size_t, size_t, httplib::DataSink& sink) {
            std::this_thread::sleep_for(std::chrono::milliseconds(100));
            return sink.write("a", 1);
        });
    });
    // Has to come before startJava, which opens the log.
    fillDisk(data.path);
    const std::string keptOrders = data.path + "undelivered-orders";
    const std::string refusedOrder = "of-the-last-start\t41\trefused_for_ever\n";
    // A line holds order, account and pack, parted by tabs. Both lines have the same order number,
    // so the check in the receipt handler holds for either.
    std::ofstream(keptOrders) << refusedOrder << (begunOrder = "of-the-last-start") << "\t41\tpack\n";
    startJava(data.path, address);
    std::thread thread([&] { pictures.listen_after_bind(); });

    Answers answers;
    answers.initialize();
    EXPECT_EQ(ask(answers, MsgColletDeviceInfoRequest()), "device 1.2.30 ");
    EXPECT_EQ(ask(answers, with<MsgPlatformLoginRequest>([](auto& m) { m.platform = 1; })), "login 1 0 70001 Skipper ");
    EXPECT_EQ(ask(answers, with<MsgPlatformFriendsRequest>([](auto& m) { m.platform = 1; })), "friends 1 0 2 Pilot ");
    EXPECT_EQ(ask(answers, with<MsgPlatformBindRequest>([](auto& m) { m.platform = 2, m.accountId = 7; })),
              "bound 2 0 7 ");

    const auto tellRole = [](int kind, int64_t accountId) {
        MsgRoleInfo role;
        role.kind = kind;
        role.accountId = accountId;
        ISystemUtil::getInstance()->sendLocalMessage(&role);
    };
    // The first restore delivers "pack" for account 41, and its line goes. The second finds only
    // the order that is refused for ever, and fails.
    EXPECT_EQ(ask(answers, MsgRestore()), "bought 3  ");
    EXPECT_EQ(customer, 41);
    EXPECT_EQ(ask(answers, MsgRestore()), "bought 1 The payment service doesn't take the receipt. ");
    const auto order = [](const std::string& id) {
        return with<MsgBillingRequest>([&](auto& m) { m.productId = id; });
    };
    EXPECT_EQ(ask(answers, order("no_such_pack")), "bought 1 The payment service doesn't take the order. ");
    auto buy = [&, pack = 0]() mutable {  // another pack each time: the last order may still be under way
        // Not 0, because atol gives 0 for a receipt without an account.
        constexpr long NOBODY_YET = -1;
        customer = NOBODY_YET;
        const std::string id = std::to_string(++pack);
        EXPECT_EQ(ask(answers, order(id)), "bought 0  ");
        // The buyer's answer doesn't prove that the receipt has arrived, so that is waited for as
        // well.
        EXPECT_TRUE(waitUntil([&] { return customer != NOBODY_YET; }));
        return customer.load();
    };
    tellRole(7, 42);
    // tellRole gets no answer to wait for, so this buys again until a receipt names account 42.
    EXPECT_TRUE(waitUntil([&] { return buy() == 42; }));  // the host takes each message on a thread of its own
    tellRole(2, 0);                                       // notifications are switched off
    // The message of kind 2 carried account 0, which must not replace the 42.
    EXPECT_EQ(buy(), 42);
    // The buyer hears of success although the receipt isn't taken. The order is kept with its
    // account, while those that went through have left no line in the file.
    EXPECT_EQ(ask(answers, order("lost")), "bought 0  ");
    EXPECT_TRUE(waitUntil([&] { return readFile(keptOrders) == refusedOrder + begunOrder + "\t42\tlost\n"; }))
        << "for the next start";

    EXPECT_EQ(
        ask(answers, with<MsgGetTargetAppInfo>([](auto& m) { m.appSign = "two", m.requestType = 2, m.index = 5; })),
        "installed 1 2 5 ");

    const auto picture = [&](const std::string& url, const std::string& path) {
        return with<MsgRequestLoaderFile>([&](auto& m) { m.fileId = "face.png", m.url = url, m.localPath = path; });
    };
    const std::string path = data.path + "orv/heads/face.png";
    // All 6 bytes of "a face" out of 6, then kind 1 and state 1. The failures below have no bytes
    // and state 2.
    EXPECT_EQ(ask(answers, picture(address + "/face", path)), "picture face.png 6 6 1 1 ");
    EXPECT_EQ(readFile(path), "a face");
    EXPECT_EQ(ask(answers, picture(address + "/nobody", path)), "picture face.png 0 0 1 2 ");
    // The address is good, but the path leads out of the data folder.
    EXPECT_EQ(ask(answers, picture(address + "/face", data.path + "../face.png")), "picture face.png 0 0 1 2 ");
    EXPECT_EQ(ask(answers, picture(address + "/drips", path)), "picture face.png 0 0 1 2 ") << "others wait";

    // stop makes listen_after_bind return. Without it join would wait for ever.
    pictures.stop();
    thread.join();
}

}  // namespace

// In a process of its own, which ends without asking what Java leaves behind.
TEST(JavaHostDeathTest, AnswersTheLibrary) {
    // Failed checks in the child don't count in the parent, so they are turned into exit code 1.
    // _exit flushes nothing, so their text is flushed before it.
    EXPECT_EXIT(
        {
            askForEverything();
            fflush(stdout);
            _exit(HasFailure() ? 1 : 0);
        },
        testing::ExitedWithCode(0), "");
}
