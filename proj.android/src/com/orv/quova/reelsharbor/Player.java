package com.orv.quova.reelsharbor;

import java.io.IOException;

/** Runs the game and plays a round of it, with a picture of every station. Ends with 0 when it got through. */
public final class Player {
    private static final int PLAYING = 0;
    private static final int DONE = 1;

    private Player() {}

    public static void main(String[] arguments) throws IOException, InterruptedException {
        Desktop.start(arguments);
        System.loadLibrary("reelharbor_player");
        begin(Settings.get("pictures"));
        int state = PLAYING;
        for (boolean drawn = true; drawn && state == PLAYING; Thread.sleep(5)) {
            drawn = Desktop.drawFrame();
            state = step();
        }
        Desktop.closeView();
        System.exit(state == DONE ? 0 : 1);
    }

    private static native void begin(String pictureFolder);

    private static native int step();
}
