global using tern.Game;
global using tern.Log;
