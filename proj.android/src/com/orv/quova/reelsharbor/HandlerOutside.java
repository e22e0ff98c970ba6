package com.orv.quova.reelsharbor;

import com.orv.quova.reelsharbor.msgs.Answer;
import com.orv.quova.reelsharbor.msgs.HostMsg;

/** What a device opens outside the game. A desktop says where the player would be taken. */
public final class HandlerOutside {
    private static final String STORE = "Store";

    private HandlerOutside() {}

    public static void openPage(HostMsg request) {
        String url = request.text("url");
        if (url.isEmpty()) {
            Dialogs.showMessage(STORE, "On a device, the game's page in the store opens now.");
        } else if (url.startsWith("market:")) {
            Dialogs.showMessage(STORE, "On a device, a page of the store opens now:\n" + withoutQuery(url));
        } else {
            Dialogs.showMessage("Web page", "On a device, this page opens now:\n" + withoutQuery(url));
        }
    }

    public static void writeEmail(HostMsg request) {
        if (Settings.get("email").equals("none")) {
            new Answer(10039).send();
            return;
        }
        String address = withoutQuery(request.text("address")).replaceFirst("^mailto:", "");
        Dialogs.showMessage("E-mail", "On a device, this e-mail opens now:\nTo: " + address
                + "\nSubject: " + request.text("subject"));
    }

    public static void openApplication(HostMsg request) {
        Dialogs.showMessage("Application", "On a device, " + request.text("appSign") + " opens now.");
    }

    public static void showOffers(HostMsg request) {
        Dialogs.showMessage("Offers", "On a device, the offers of our partners open now.");
    }

    public static void openPurchasePage(HostMsg request) {
        Dialogs.showMessage("Web page", "On a device, the purchase page on the web opens now.");
    }

    // Tokens and identifiers stand there.
    private static String withoutQuery(String url) {
        return url.replaceFirst("(?s)[?#].*", "");
    }
}
