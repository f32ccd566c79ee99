#pragma once

/// What the button of the confirm page shows: the word "confirm", or a price in gems or in ad-skip tickets.
enum class ConfirmModel { None, Gem, Ticket };
