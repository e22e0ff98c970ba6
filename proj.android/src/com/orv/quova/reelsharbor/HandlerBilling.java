package com.orv.quova.reelsharbor;

import com.orv.quova.reelsharbor.msgs.Answer;
import com.orv.quova.reelsharbor.msgs.HostMsg;
import java.io.IOException;
import java.io.InputStream;
import java.net.URL;
import java.net.URLConnection;
import java.net.URLEncoder;
import java.nio.charset.StandardCharsets;
import java.nio.file.Files;
import java.nio.file.Path;
import java.nio.file.StandardCopyOption;
import java.util.List;
import java.util.UUID;
import java.util.concurrent.CompletableFuture;
import java.util.concurrent.CopyOnWriteArrayList;

/**
 * Stands for the store of a device. No money moves: the player says how a purchase ends. The payment service hears of
 * an order when he asks for it, so that he gets what the game shows him now. A paid order is kept, also when the game is
 * closed, until the service has taken its receipt; the game server credits it from there.
 */
public final class HandlerBilling {
    private static final String TITLE = "Store";
    private static final String[] CHOICES = {"Pay", "Pay, lose receipt", "Fail", "Cancel"};
    private static final int PAY = 0;
    private static final int PAY_AND_LOSE_RECEIPT = 1;
    private static final int FAIL = 2;

    // As the library's numbers have it.
    private static final int BOUGHT = 0;
    private static final int FAILED = 1;
    private static final int EARLIER_DELIVERED = 3;
    private static final int SAME_DELIVERED = 5;
    private static final int CANCELLED = 7;

    private static final int ROLE = 7;
    private static final int TIMEOUT_MILLISECONDS = 10_000;

    private record Order(String id, String accountId, String productId) {}

    private static final Path KEPT_ORDERS = Settings.dataFolder().resolve("undelivered-orders");
    private static final List<Order> UNDELIVERED = new CopyOnWriteArrayList<>(readOrders());
    private static volatile String paymentService = "";
    private static volatile String accountId = "";

    private HandlerBilling() {}

    static void setPaymentService(String address) {
        paymentService = address;
    }

    /** Other kinds only say how the notifications are switched, and name no account. */
    public static void setPlayer(HostMsg role) {
        if (role.number("kind") == ROLE) accountId = role.text("accountId");
    }

    public static void buy(HostMsg request) {
        Order order = new Order(UUID.randomUUID().toString(), accountId, request.text("productId"));
        for (Order earlier : UNDELIVERED) {
            if (earlier.productId().equals(order.productId()) && deliver(earlier)) {
                answer(SAME_DELIVERED, "");
                return;
            }
        }
        if (!tellPaymentService("order", order)) {
            answer(FAILED, "The payment service doesn't take the order.");
            return;
        }
        switch (Settings.get("billing")) {
            case "ask" -> Dialogs.showChoice(TITLE, "How does the purchase of " + order.productId() + " end?", CHOICES,
                    choice -> CompletableFuture.runAsync(() -> end(order, choice)));
            case "ok" -> end(order, PAY);
            case "cancel" -> end(order, Dialogs.CANCELLED);
            default -> end(order, FAIL);
        }
    }

    public static void restore(HostMsg request) {
        if (UNDELIVERED.isEmpty()) {
            Dialogs.showMessage(TITLE, "All your purchases have been delivered.");
            return;
        }
        boolean isAnyDelivered = false;
        for (Order order : UNDELIVERED) {
            isAnyDelivered |= deliver(order); // some may be refused for ever
        }
        if (isAnyDelivered) {
            answer(EARLIER_DELIVERED, "");
        } else {
            answer(FAILED, "The payment service doesn't take the receipt.");
        }
    }

    private static void end(Order order, int choice) {
        switch (choice) {
            case PAY, PAY_AND_LOSE_RECEIPT -> {
                UNDELIVERED.add(order);
                keepOrders();
                answer(BOUGHT, "");
                if (choice == PAY) deliver(order);
            }
            case FAIL -> answer(FAILED, "The payment was declined.");
            default -> answer(CANCELLED, "");
        }
    }

    // The service credits an order once, however often it hears of it.
    private static boolean deliver(Order order) {
        if (!tellPaymentService("receipt", order) || !UNDELIVERED.remove(order)) return false;
        keepOrders();
        return true;
    }

    /** A line each. */
    private static List<Order> readOrders() {
        try {
            return Files.readAllLines(KEPT_ORDERS).stream()
                    .map(line -> line.split("\t", -1))
                    .filter(fields -> fields.length == 3)
                    .map(fields -> new Order(fields[0], fields[1], fields[2]))
                    .toList();
        } catch (IOException none) {
            return List.of();
        }
    }

    private static synchronized void keepOrders() {
        Path part = KEPT_ORDERS.resolveSibling("undelivered-orders.part");
        try {
            Files.write(part, UNDELIVERED.stream()
                    .map(order -> String.join("\t", order.id(), order.accountId(), order.productId()))
                    .toList());
            Files.move(part, KEPT_ORDERS, StandardCopyOption.REPLACE_EXISTING);
        } catch (IOException full) {
            HostLog.add("the paid orders can't be kept");
        }
    }

    private static boolean tellPaymentService(String page, Order order) {
        try {
            URLConnection connection = new URL(paymentService + "/api/" + page + "?order=" + order.id() + "&orvid="
                    + encode(order.accountId()) + "&pc_id=" + encode(order.productId())).openConnection();
            connection.setConnectTimeout(TIMEOUT_MILLISECONDS);
            connection.setReadTimeout(TIMEOUT_MILLISECONDS);
            connection.setRequestProperty("Connection", "close");
            try (InputStream stream = connection.getInputStream()) {
                if (new String(stream.readAllBytes(), StandardCharsets.UTF_8).equals("taken")) return true;
            }
            HostLog.add(page + " for " + order.productId() + " refused");
        } catch (IOException e) {
            HostLog.add(page + " for " + order.productId() + " failed: " + e.getClass().getSimpleName());
        }
        return false;
    }

    private static String encode(String text) {
        return URLEncoder.encode(text, StandardCharsets.UTF_8);
    }

    private static void answer(int result, String text) {
        new Answer(10016).number(result).text(text).send();
    }
}
