package com.orv.quova.reelsharbor;

import java.util.function.IntConsumer;

/** The host's dialogs, which a desktop shows above the game. From any thread; they return at once. */
public final class Dialogs {
    public static final int CANCELLED = -1;

    private Dialogs() {}

    public static native void showMessage(String title, String text);

    /** The answer comes on the thread that draws: the place of the choice, or CANCELLED. */
    public static native void showChoice(String title, String text, String[] choices, IntConsumer answer);
}
