package com.orv.quova.reelsharbor.msgs;

import com.orv.quova.reelsharbor.HandlerBilling;
import com.orv.quova.reelsharbor.HandlerMisc;
import com.orv.quova.reelsharbor.HandlerOutside;
import com.orv.quova.reelsharbor.HandlerPlatform;
import com.orv.quova.reelsharbor.HostLog;
import java.nio.BufferUnderflowException;
import java.util.Map;
import java.util.concurrent.ExecutorService;
import java.util.concurrent.Executors;
import java.util.function.Consumer;

/** Takes the library's messages. The log keeps all of them; these are answered, each on a thread of the host. */
public final class MsgMgr {
    private static final Map<Integer, Consumer<HostMsg>> HANDLERS = Map.ofEntries(
            Map.entry(10001, HandlerPlatform::logIn),
            Map.entry(10003, HandlerPlatform::listFriends),
            Map.entry(10005, HandlerPlatform::bind),
            Map.entry(10015, HandlerBilling::buy),
            Map.entry(10017, HandlerOutside::openPage),
            Map.entry(10023, HandlerOutside::openPage),
            Map.entry(10029, HandlerBilling::setPlayer),
            Map.entry(10033, HandlerBilling::restore),
            Map.entry(10034, HandlerOutside::showOffers),
            Map.entry(10036, HandlerOutside::openPage),
            Map.entry(10038, HandlerOutside::writeEmail),
            Map.entry(10040, HandlerMisc::findApplication),
            Map.entry(10042, HandlerMisc::downloadPicture),
            Map.entry(10044, HandlerOutside::openApplication),
            Map.entry(10047, HandlerOutside::openPurchasePage),
            Map.entry(10050, HandlerMisc::collectDeviceInfo));

    private static final ExecutorService THREADS = Executors.newCachedThreadPool(work -> {
        Thread thread = new Thread(work, "host");
        thread.setDaemon(true);
        return thread;
    });

    private MsgMgr() {}

    /** Called by the library, one frame each time. */
    public static void sendDataToJava(byte[] frame) {
        HostMsg message;
        try {
            message = new HostMsg(frame);
        } catch (BufferUnderflowException e) {
            HostLog.add("broken frame of " + frame.length + " bytes");
            return;
        }
        HostLog.add(message.toString());
        Consumer<HostMsg> handler = HANDLERS.get(message.id);
        if (handler != null) THREADS.execute(() -> handler.accept(message));
    }
}
