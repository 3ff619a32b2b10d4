extends Node
## Online play: rooms of 2 to 8 players. Vellumo writes this file anew, so changes to it are lost.
##
## Net.quick_match("Robo Cat") or Net.create_room() or Net.join_room("ABCDE"), then Net.send({...}).

## This player is in a room now.
signal connected(my_id: int, room_code: String)
signal joined(peer_id: int, peer_name: String)
signal left(peer_id: int)
signal message(from_id: int, data: Variant)
signal host_changed(host_id: int)
## The host has locked the room.
signal started
## Something went wrong: show the text to the player.
signal failed(code: String, text: String)
## This player is in no room any more.
signal disconnected
signal memberships_updated(codes: Array)

const _BVL_CONFIG_FILE := "res://addons/bvl_net/config.json"
const _BVL_KEY_FILE := "user://bvl_player_key.txt"
const KEY_LENGTH := 32
const PING_SECONDS := 20.0
const INBOUND_BYTES := 1048576

## Empty until the game is published.
var game_id := ""
## 0 outside a room.
var my_id := 0
var host_id := 0
var room_code := ""
var max_players := 0
## The other players: {id: {"name": String, "passes": Array}}
var peers := {}
## The codes of the memberships that this player owns.
var memberships := []
var in_room := false

# Names that begin like these lead to the network, so Vellumo runs no game whose own files hold one: none
# can change them, nor take their place in a script that extends this one.
var _bvl_api := ""
var _bvl_socket: WebSocketPeer
## Has been left, and still says goodbye.
var _bvl_leaving: Array[WebSocketPeer] = []
var _was_open := false
var _open_seconds := 0.0
var _bvl_key := ""
## No node, which a game could find in the tree and send elsewhere.
var _bvl_question: HTTPClient
var _answer := PackedByteArray()


func _ready() -> void:
	process_mode = Node.PROCESS_MODE_ALWAYS
	var config: Variant = JSON.parse_string(FileAccess.get_file_as_string(_BVL_CONFIG_FILE)) if FileAccess.file_exists(_BVL_CONFIG_FILE) else null
	if config is Dictionary:
		_bvl_api = str(config.get("api", ""))
		game_id = _text(config.get("game"))
	var hosted: Variant = _bvl_page_value("bvlGame")
	if hosted and hosted.id:
		game_id = str(hosted.id)
		if hosted.api:
			_bvl_api = str(hosted.api)
	fetch_memberships()


# --- Rooms ---


## Joins any open room of this game, or makes one.
func quick_match(player_name := "", max_players_wanted := 4) -> void:
	_connect("quick", player_name, _size(max_players_wanted))


## Makes a new room. Friends join it by its code.
func create_room(player_name := "", max_players_wanted := 4, private_room := true) -> void:
	_connect("create", player_name, _size(max_players_wanted) + ("&private=1" if private_room else ""))


## Joins a friend's room by its 5 letters.
func join_room(code: String, player_name := "") -> void:
	_connect("join", player_name, "&code=" + code.strip_edges().to_upper().uri_encode())


## Sends to all other players, or to one. Only what JSON can hold: a vector goes as [x, y].
func send(data: Variant, to_id := 0) -> void:
	if not in_room or not _is_open():
		return
	var sent := {"t": "msg", "d": data}
	if to_id:
		sent["to"] = to_id
	_bvl_socket.send_text(JSON.stringify(sent))


## For the host: nobody else can join from now on.
func start_game() -> void:
	if is_host() and _is_open():
		_bvl_socket.send_text(JSON.stringify({"t": "lock"}))


func leave() -> void:
	if _bvl_socket:
		_bvl_socket.close(1000, "bye")
		_bvl_leaving.append(_bvl_socket)
	_end()


func is_host() -> bool:
	return in_room and my_id == host_id


func player_count() -> int:
	return peers.size()


func player_name(id: int) -> String:
	return peers[id]["name"] if id in peers else "Player"


# --- Memberships ---


func has_membership(code: String) -> bool:
	return code in memberships


func peer_has_membership(id: int, code: String) -> bool:
	return id in peers and code in peers[id]["passes"]


func fetch_memberships() -> void:
	if game_id == "":
		return
	var port := _bvl_api.get_slice(":", 2)
	_answer.clear()
	_bvl_question = HTTPClient.new()
	_bvl_question.connect_to_host(_bvl_api.trim_suffix(":" + port), port.to_int() if port else -1)


## Knows this player again. It is a secret: never show it, never send it to other players.
func _bvl_player_key() -> String:
	var hosted: Variant = _bvl_page_value("bvlPlayer")
	if hosted and hosted.pk:
		return str(hosted.pk)
	if _bvl_key == "" and FileAccess.file_exists(_BVL_KEY_FILE):
		_bvl_key = FileAccess.get_file_as_string(_BVL_KEY_FILE).strip_edges()
	if _bvl_key.length() < KEY_LENGTH:
		_bvl_key = Crypto.new().generate_random_bytes(KEY_LENGTH).hex_encode()
		var file := FileAccess.open(_BVL_KEY_FILE, FileAccess.WRITE)
		if file:
			file.store_string(_bvl_key)
	return _bvl_key


func _bvl_ask() -> void:
	var question := _bvl_question
	question.poll()
	match question.get_status():
		HTTPClient.STATUS_RESOLVING, HTTPClient.STATUS_CONNECTING, HTTPClient.STATUS_REQUESTING:
			return
		HTTPClient.STATUS_BODY:
			_answer.append_array(question.read_response_body_chunk())
			return
		HTTPClient.STATUS_CONNECTED when not question.has_response():
			question.request(HTTPClient.METHOD_GET, "/games/%s/passes/mine?pk=%s" % [game_id.uri_encode(), _bvl_player_key()], [])
			return
	_bvl_question = null
	if question.get_response_code() == 200:
		_take_memberships(JSON.parse_string(_answer.get_string_from_utf8()))


func _take_memberships(reply: Variant) -> void:
	if reply is not Dictionary or reply.get("passes") is not Array:
		return
	memberships = []
	for each: Variant in reply["passes"]:
		if each is Dictionary and each.has("code"):
			memberships.append(_text(each["code"]))
	memberships_updated.emit(memberships)


# --- The connection ---


func _connect(mode: String, player: String, more: String) -> void:
	leave()
	if game_id == "":
		failed.emit("not_published", "Publish your game first (Publish button in Vellumo), then online play works.")
		return
	var server := _bvl_api.replace("https://", "wss://").replace("http://", "ws://")
	var query := "mode=%s&name=%s&pk=%s%s" % [mode, player.uri_encode(), _bvl_player_key(), more]
	_bvl_socket = WebSocketPeer.new()
	_bvl_socket.inbound_buffer_size = INBOUND_BYTES
	_was_open = false
	_open_seconds = 0.0
	if _bvl_socket.connect_to_url("%s/mp/%s/ws?%s" % [server, game_id.uri_encode(), query]) != OK:
		_bvl_socket = null
		failed.emit("connect", "Could not connect. Check your internet and try again.")


func _size(wanted: int) -> String:
	return "&max=%d" % wanted if wanted > 0 else ""


func _is_open() -> bool:
	return _bvl_socket != null and _bvl_socket.get_ready_state() == WebSocketPeer.STATE_OPEN


func _process(delta: float) -> void:
	for old: WebSocketPeer in _bvl_leaving.duplicate():
		old.poll()
		if old.get_ready_state() == WebSocketPeer.STATE_CLOSED:
			_bvl_leaving.erase(old)
	if _bvl_question:
		_bvl_ask()
	if not _bvl_socket:
		return
	var socket := _bvl_socket
	socket.poll()
	# What came before the end counts, too. A signal may have left the room, or joined another one.
	while socket == _bvl_socket and socket.get_available_packet_count() > 0:
		_was_open = true
		_take(socket.get_packet().get_string_from_utf8())
	if socket != _bvl_socket:
		return
	match socket.get_ready_state():
		WebSocketPeer.STATE_OPEN:
			_was_open = true
			_open_seconds += delta
			if _open_seconds >= PING_SECONDS:
				_open_seconds = 0.0
				socket.send_text("ping")
		WebSocketPeer.STATE_CLOSED:
			var reached := _was_open
			_end()
			if not reached:
				failed.emit("connect", "Could not reach the game server. Check your internet and try again.")


func _end() -> void:
	var was_in_room := in_room
	_bvl_socket = null
	peers = {}
	my_id = 0
	host_id = 0
	room_code = ""
	in_room = false
	if was_in_room:
		disconnected.emit()


func _take(text: String) -> void:
	if not text.begins_with("{"):
		return
	var said: Variant = JSON.parse_string(text)
	if said is not Dictionary:
		return
	match said.get("t"):
		"welcome":
			my_id = _number(said.get("id"))
			host_id = _number(said.get("host"))
			room_code = _text(said.get("room"))
			max_players = _number(said.get("max"))
			peers = {}
			for peer: Variant in _list(said.get("peers")):
				_meet(peer)
			for code: String in _texts(said.get("passes")):
				if code not in memberships:
					memberships.append(code)
			in_room = true
			connected.emit(my_id, room_code)
		"join":
			var id := _meet(said.get("peer"))
			if id:
				joined.emit(id, player_name(id))
		"leave":
			var id := _number(said.get("id"))
			peers.erase(id)
			var new_host := _number(said.get("host"))
			var is_new := new_host != 0 and new_host != host_id
			if is_new:
				host_id = new_host
			left.emit(id)
			if is_new:
				host_changed.emit(new_host)
		"msg":
			message.emit(_number(said.get("from")), said.get("d"))
		"locked":
			if said.get("v") == true:
				started.emit()
		"error":
			var why := _text(said.get("message"))
			failed.emit(_text(said.get("code")), why if why else "Something went wrong.")


func _meet(peer: Variant) -> int:
	if peer is not Dictionary:
		return 0
	var id := _number(peer.get("id"))
	peers[id] = {"name": _text(peer.get("name")), "passes": _texts(peer.get("passes"))}
	return id


## What the page around a web game says; null elsewhere.
func _bvl_page_value(value_name: String) -> Variant:
	return JavaScriptBridge.get_interface(value_name) if OS.has_feature("web") else null


# JSON has no whole numbers, and anything may be missing.
func _number(value: Variant) -> int:
	return int(value) if value is float or value is int else 0


func _text(value: Variant) -> String:
	return "" if value == null else str(value)


func _list(value: Variant) -> Array:
	return value if value is Array else []


func _texts(value: Variant) -> Array:
	return _list(value).map(_text)
