local shine = { CanCollide = false, Reflectance = 0.2 }
local coin = cyl("Coin", 0.5, 3, V(0, 3, 0), 0xffc93c, "Metal", V(0, 90, 0), shine)
light(coin, 8, 0xffd75e, 1)
addScript(coin, "Coin", SOURCE)
