package com.orv.quova.reelsharbor;

import java.io.IOException;
import java.nio.file.Files;
import java.nio.file.Path;

/** Runs the game on a desktop, as the activity does on a device. */
public final class Desktop {
    private static final long FRAME_NANOSECONDS = 1_000_000_000L / 60;

    private Desktop() {}

    public static void main(String[] arguments) throws IOException, InterruptedException {
        start(arguments);
        int frames = Settings.number("frames");
        long next = System.nanoTime();
        boolean inBackground = false;
        for (int frame = 1; drawFrame() && frame != frames; frame++) {
            if (isMinimised() != inBackground) {
                inBackground = !inBackground;
                if (inBackground) {
                    Renderer.pause();
                } else {
                    Renderer.resume();
                }
            }
            next = Math.max(next + FRAME_NANOSECONDS, System.nanoTime());
            Thread.sleep(Math.max(0, next - System.nanoTime()) / 1_000_000);
        }
        if (!inBackground) {
            Renderer.pause(); // so does a device before it ends a game
        }
        closeView();
    }

    /** Up to the first frame. Once in a process. */
    public static void start(String[] arguments) throws IOException {
        start(arguments, () -> {});
    }

    /** The same, with something to do when the library is loaded and the game hasn't begun. */
    static void start(String[] arguments, Runnable beforeTheGame) throws IOException {
        Settings.read(arguments);
        Path data = Settings.dataFolder();
        Path own = data.resolve("private");
        Files.createDirectories(data.resolve("dumps"));
        Files.createDirectories(own);
        HostLog.open(data.resolve("host.log"));
        System.loadLibrary("reelharbor");
        Device.tell();
        beforeTheGame.run();
        if (Settings.get("billing").equals("off")) switchBillingOff();
        HandlerBilling.setPaymentService(getPaymentService());

        String[] size = Settings.get("size").split("x");
        int width = Integer.parseInt(size[0]);
        int height = Integer.parseInt(size[1]);
        String resources = Path.of(Settings.get("resources")).toAbsolutePath().toString();
        if (!openView(width, height, Settings.get("view").equals("window"), resources, data + "/", own + "/")) {
            throw new IOException("there is nothing to draw on");
        }
        Renderer.surfaceCreated(width, height);
    }

    private static native boolean openView(
            int width, int height, boolean visible, String resourceFolder, String externalFolder, String privateFolder);

    private static native void switchBillingOff();

    private static native String getPaymentService();

    private static native boolean isMinimised();

    /** False when the game ended or its window was closed. */
    public static native boolean drawFrame();

    public static native void closeView();
}
