#pragma once

#include <array>
#include <vector>

#include "timeline/TimeLine.h"
#include "ui/IWindow.h"

class Label;
class MlpJackpotBoard;
class MlpToken;

struct MlpShowTokenData {
    int index = 0;
    int level = 0;
    bool isLast = false;
    std::vector<int> levels;  // so far, this one too
};

struct MLPShowResultData {
    int level = 0;  // that wins
    std::vector<int> levels;
    std::vector<int> indices;  // of the tokens that showed them
};

struct PanelMlpBonusEvent : IEvent {
    inline static const std::string TOKEN_CLICK = "TOKEN_CLICK";

    explicit PanelMlpBonusEvent(int index = -1) : IEvent(TOKEN_CLICK), index(index) {}
    int index;
};

// The board of the token game: twelve tokens below the four jackpots.
class PanelMlpBonus : public Panel {
  public:
    static constexpr int TOKENS = 12;

    static bool initialize();  // false when there is one already
    static PanelMlpBonus* getInstance() { return m_instance.get(); }
    bool postAttachedFromXml() override;

    void reset();
    void updateJackpotPool(const std::vector<int64_t>& pools);
    std::vector<IWindow*> getTokens() const;
    void disableAllToken();
    void swapTokenIndex(int index);
    static void calculateJackpotLightBulbIndex(int& bulb, const MlpShowTokenData& data);

    TimeLine* createInitATL();
    TimeLine* createShowTokenATL(const MlpShowTokenData& data);
    TimeLine* createShowResultATL(const MLPShowResultData& data);  // it lasts until it is removed
    TimeLine* createResultLight(int index);

  private:
    static constexpr int LEVELS = 4;

    class ShowResultATL : public TimeLine {
      public:
        struct Info {
            std::vector<int> tokens;  // that win
            PanelMlpBonus* panel = nullptr;
            Label* effectLabel = nullptr;  // both null for a level that has no board
            MlpJackpotBoard* board = nullptr;
        };

        explicit ShowResultATL(Info info) : TimeLine("PanelMlpBonus:ShowResultATL"), m_info(std::move(info)) {}

      protected:
        void onStart() override;
        void onEnd() override;

      private:
        Info m_info;
    };
    struct Tap {
        LivePtr<TimeLine> show;
        LivePtr<TimeLine> bulb;
    };

    void onTokenClicked(ButtonEvent& event);
    void removeBulbGlows();

    static inline LivePtr<PanelMlpBonus> m_instance;  // its scene owns it

    std::array<IWindow*, TOKENS> m_TokenHolder{};
    std::array<MlpToken*, TOKENS> m_tokens{};
    Panel* m_PanelMask = nullptr;
    std::array<IWindow*, TOKENS> m_SelMcHost{};
    std::array<MlpJackpotBoard*, LEVELS> m_MlpJackpotBoard{};
    std::array<Label*, LEVELS> m_LbEffectNode{};
    std::array<Label*, LEVELS> m_LblJackpot{};
    std::vector<Tap> m_taps;
};
