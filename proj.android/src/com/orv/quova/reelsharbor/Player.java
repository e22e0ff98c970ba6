package com.orv.quova.reelsharbor;

import java.io.IOException;

/** Runs the game and plays a chapter of the tour, with a picture of every station. Ends with 0 when it got through. */
public final class Player {
    private static final int PLAYING = 0;
    private static final int DONE = 1;

    private Player() {}

    public static void main(String[] arguments) throws IOException {
        Desktop.start(arguments, () -> {
            System.loadLibrary("reelharbor_player");
            Settings.set("social", begin(getPictureFolders()[0]));
        });
        boolean gotThrough = play();
        for (int next = 1; next < getPictureFolders().length; next++) {
            begin(getPictureFolders()[next]);
            gotThrough &= play();
        }
        Desktop.closeView();
        System.exit(gotThrough ? 0 : 1);
    }

    /** One for each chapter, with colons between. */
    private static String[] getPictureFolders() {
        return Settings.get("pictures").split(":");
    }

    private static boolean play() {
        int state = PLAYING;
        while (state == PLAYING) {
            state = step();
        }
        return state == DONE;
    }

    /** A game that runs already starts over for a new player. Returns the address of the web server that he has brought. */
    private static native String begin(String pictureFolder);

    /** One frame of the game, and what the player does in it. */
    private static native int step();
}
