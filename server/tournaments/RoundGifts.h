#pragma once

struct Account;

// A match or a round of a tournament that he has played to its end. Five of them lead to the prize wheel.
void countFinishedRound(Account& account);
