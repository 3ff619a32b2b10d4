extends Node2D
# The main scene holds the game and its player. The rules are in game.gd, the numbers in settings.gd.
