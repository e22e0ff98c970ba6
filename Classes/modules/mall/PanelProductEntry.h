/*
 * Declares a pooled product card that shows a product, sells it and turns over to its description.
 * A holder checks an entry out, gives it a product id, calls updateTime as time passes and checks
 * it in when done. The layout text and the idle entries are shared by all cards, while the
 * product, the pending offer and the turn belong to each one.
 */
#pragma once

#include <vector>

#include "ui/IWindow.h"

class Label;
class MsgBoxEvent;
class Picture;
class ProductInfo;

// A product of the boost shop: a card that turns over to tell what the item does.
class PanelProductEntry : public Panel {
  public:
    // Two states of rest and two of turning; a turning state also tells which side the card came
    // from.
    enum FLIP_STATE { FS_FRONT = 0, FS_TO_BACK = 1, FS_TO_FRONT = 2, FS_BACK = 3 };

    explicit PanelProductEntry(IWindow* parent = nullptr);

    // One like the first of a layout, the caller's until he gives it back.
    static PanelProductEntry* checkOutEntry();
    // Take the entry out of its parent first and don't touch it afterwards: it may be deleted or
    // handed to someone else.
    static void checkInEntry(PanelProductEntry* entry);
    static void clearPool();

    void fetchXmlData(const std::string& text) override;
    bool postAttachedFromXml() override;

    void setProductId(int productId);
    int getProductId() const { return m_productId; }
    void updateTime();
    FLIP_STATE getFlipState() const { return m_flipState; }

  private:
    struct Offer {
        // getOffer fills these by position, so the order here and there must match.
        int productId = 0;
        int itemId = 0;
        int64_t count = 0;
        bool isForCoins = false;
        int64_t price = 0;

        // Compares every field, so a term added to the offer becomes part of the check before
        // buying.
        bool operator==(const Offer&) const = default;
    };
    static Offer getOffer(const ProductInfo& product);

    void showPrices(const ProductInfo& product);
    void showPromotion(const ProductInfo& product);
    void onPurchase();
    void onPurchaseAnswered(MsgBoxEvent& event);
    void ask(const Offer& offer);
    void tellOfferChanged(SystemEvent& event);

    void onInfo();
    // Called through the touch listener that rest sets up while the back is showing.
    void flipToFront() { flip(FS_TO_FRONT); }
    void flip(FLIP_STATE turning);
    void setFlipAngle(float angle);
    void showSide(bool front, float width);
    void onFlipStopped();
    void onFlipAborted();
    void rest(FLIP_STATE state);
    void resetFlipState();

    static inline std::string m_strXmlData;
    // Holds the idle entries as bare pointers; clearPool is what deletes them.
    static inline std::vector<PanelProductEntry*> m_lProductEntryPool;

    int m_productId = 0;
    Offer m_askedOffer;  // the entry may show another product by the time the player answers
    FLIP_STATE m_flipState = FS_FRONT;
    // One id for each card, so that cancelling its turn leaves other cards turning.
    const uint32_t m_flipActionId;

    Picture* m_PicFront = nullptr;
    Picture* m_PicFlag = nullptr;
    Label* m_LblName = nullptr;
    Label* m_LblFreeCount = nullptr;
    Label* m_LblItemCount = nullptr;
    Picture* m_PicIcon = nullptr;
    Picture* m_PicCountDeleteLine = nullptr;
    Picture* m_PicTimeLimit = nullptr;
    Label* m_LblTimeLimit = nullptr;
    Label* m_LblOriginalPrice = nullptr;
    Picture* m_PicCashIcon = nullptr;
    Label* m_LblCurPrice = nullptr;
    Picture* m_DeleteLine = nullptr;
    Panel* m_PanelBack = nullptr;
    Label* m_LblDesc = nullptr;
};
