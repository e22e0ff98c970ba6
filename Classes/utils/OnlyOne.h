#pragma once

// The one object of a class, made on first use. It is never destroyed, because others still unsubscribe from it while
// the process ends. For the body of getInstance():
//     HandlerStar* HandlerStar::getInstance() { return onlyOne<HandlerStar>(); }
template <class T>
T* onlyOne() {
    static T* instance = new T;
    return instance;
}
