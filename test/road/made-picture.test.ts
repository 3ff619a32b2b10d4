/*
 * Has the player make a picture, put it into the game and play, then looks for its red on the
 * display. The AI is scripted: its first reply writes a scene that shows the picture on white, its
 * second ends the Build with a sentence. The scene, the file on disk and the request to the AI are
 * all tied to the one path in PICTURE.
 */
import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import type { ScriptedReply } from '../../src/server';
import { type Application, startApplication } from '../helpers/application';
import { type Display, openDisplay } from '../helpers/display';
import { describeGodot } from '../helpers/godot';
import { findProgram } from '../helpers/programs';
import { Player } from './player';

/**
 * Has to fit the description typed in the test: "Red Dragon, flying!" becomes red-dragon-flying,
 * in small letters, with hyphens and without punctuation.
 */
const PICTURE = 'res://art/red-dragon-flying.png';
/** A white page with the picture on it. */
const SCENE = `[gd_scene load_steps=2 format=3]

[ext_resource type="Texture2D" path="${PICTURE}" id="1"]

[node name="Main" type="Node3D"]

[node name="Poster" type="CanvasLayer" parent="."]

[node name="Back" type="ColorRect" parent="Poster"]
anchors_preset = 15
anchor_right = 1.0
anchor_bottom = 1.0

[node name="Dragon" type="TextureRect" parent="Poster"]
anchors_preset = 15
anchor_right = 1.0
anchor_bottom = 1.0
texture = ExtResource("1")
expand_mode = 1
stretch_mode = 5
`;
/**
 * Used up in order, one reply for each step of the Build.
 */
const script: ScriptedReply[] = [
  { calls: [{ name: 'write_file', args: { path: 'main.tscn', content: SCENE } }] },
  { text: 'Your dragon is there.' },
];

describeGodot('a picture that the player has made', () => {
  let display: Display;
  let app: Application;
  beforeEach(async () => {
    display = await openDisplay();
    app = await startApplication({
      env: { DISPLAY: display.env.DISPLAY! },
      settings: { engine: 'godot', godotExe: findProgram('godot'), buildShots: false },
      server: { script },
    });
  });
  afterEach(async () => {
    await app?.quit();
    display?.close();
  });

  test('is seen in the running game', async () => {
    const player = new Player(app.page);
    await player.signUp('mia', { firstStart: false });
    await player.press('Make a picture');
    await app.page.getByLabel('Describe the picture').fill('Red Dragon, flying!');
    await player.press('Make it');
    await player.press('Use in my game');
    await player.reads(`Added to your game as ${PICTURE}`);
    expect(existsSync(join(app.home, 'Desktop', 'MyWebGame', 'art', 'red-dragon-flying.png'))).toBe(
      true,
    );
    // Picks up the text that "Use in my game" left in the box, so that the wish sent next carries
    // it along.
    const note = await player.typed();
    await player.build(`Show me this. ${note}`);
    await player.reads('All done!');
    // The path has to reach the AI with the very first request, not just appear in the window.
    expect(JSON.stringify(app.server!.aiRequests[0]!.chat.messages)).toContain(PICTURE);

    await player.press('OK');
    await player.press('▶ Play your game');
    // White has 255 in all three colours and fails the limits for green and blue, so the empty
    // page does not count as red.
    const red = () => display.share((r, g, b) => r > 200 && g < 80 && b < 90);
    await expect.poll(red, { timeout: 120_000, interval: 250 }).toBeGreaterThan(0.02);
  });
});
