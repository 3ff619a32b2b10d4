-- {"Stats": ["Gems", "Wins", "Gems"]}
check("in order", { #mia.leaderstats:GetChildren(), mia.leaderstats:GetChildren()[1].Name }, { 2, "Gems" })
