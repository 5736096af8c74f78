#pragma once
#include <memory>

#include "engine/device/http_exchange.h"

namespace engine {

// Hands an order to the thread that serves all requests; sooner or later it ends the exchange.
void StartExchange(HttpOrder order, std::shared_ptr<HttpExchange> exchange);

// Closes the connections of exchanges that were aborted.
void DropAbortedExchanges();

}  // namespace engine
